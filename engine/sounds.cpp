#include "engine/sounds.h"

#include <algorithm>
#include <utility>

namespace engine {

void Sounds::play(const std::string& path, Channel channel, bool loop, double fade_in, Action end) {
    journal_.write("sound",
                   "play " + path + " " + std::string(CHANNELS[static_cast<std::size_t>(channel)]));
    const auto known = lengths.find(path);
    if (known == lengths.end() && end) journal_.unknown("sound length", path);
    const double length = known == lengths.end() ? 1 : known->second;
    playing_.push_back({++last_, path, channel, loop, moments(length), 0, 0, std::move(end)});
    wait_for_end(playing_.back());
    make_heard(playing_.back(), fade_in);
}

void Sounds::make_heard(const Playing& sound, double fade_in) {
    if (!speaker_) return;
    const Moment heard = sound.heard + (paused_ ? 0 : motion_.moment() - sound.since);
    speaker_->play(sound.path, sound.channel, sound.loop || sound.channel == Channel::soundtrack,
                   fade_in, in_seconds(heard));
}

void Sounds::wait_for_end(Playing& sound) {
    sound.since = motion_.moment();
    if (sound.loop) return;
    motion_.wait(sound.end ? sound.path : "", in_seconds(sound.length - sound.heard),
                 [this, id = sound.id, since = sound.since] {
                     const auto ended = std::ranges::find(playing_, id, &Playing::id);
                     if (ended == playing_.end() || ended->since != since || paused_)
                         return; // stopped or paused meanwhile
                     const Action end = std::move(ended->end);
                     playing_.erase(ended);
                     if (end) end();
                 });
}

void Sounds::stop(const std::string& path, double fade_out) {
    if (speaker_) speaker_->stop(path, fade_out); // it may be heard for longer than its length
    if (std::erase_if(playing_, [&](const Playing& sound) { return sound.path == path; }))
        journal_.write("sound", "stop " + path);
}

void Sounds::stop_all() {
    if (speaker_) speaker_->stop_all();
    playing_.clear();
    resume();
}

bool Sounds::playing(std::string_view path) const {
    return std::ranges::find(playing_, path, &Playing::path) != playing_.end();
}

void Sounds::set_volume(Channel channel, double volume) {
    volumes_[static_cast<std::size_t>(channel)] = volume;
    journal_.write("sound", "volume " + std::string(CHANNELS[static_cast<std::size_t>(channel)]) +
                                " " + std::to_string(volume));
    if (speaker_) speaker_->volume(channel, volume);
}

void Sounds::pause() {
    if (std::exchange(paused_, true)) return;
    for (Playing& sound : playing_) sound.heard += motion_.moment() - sound.since;
    if (speaker_) speaker_->pause(true);
}

void Sounds::resume() {
    if (!std::exchange(paused_, false)) return;
    for (Playing& sound : playing_) wait_for_end(sound);
    if (speaker_) speaker_->pause(hushed_);
}

void Sounds::hush(bool quiet) {
    hushed_ = quiet;
    if (speaker_) speaker_->pause(hushed_ || paused_);
}

void Sounds::connect(SoundOutput* speaker) {
    speaker_ = speaker;
    if (!speaker_) return;
    for (std::size_t i = 0; i < volumes_.size(); ++i)
        speaker_->volume(static_cast<Channel>(i), volumes_[i]);
    for (const Playing& sound : playing_) make_heard(sound, 0);
    speaker_->pause(hushed_ || paused_);
}

} // namespace engine
