#include "engine/data_file.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fstream>
#include <sstream>

namespace engine {

DataFile::DataFile(const std::filesystem::path& file) : file_(file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) throw DataFault(file.string() + ": cannot be read");
    std::ostringstream whole;
    whole << in.rdbuf();
    content_ = std::move(whole).str();
    const auto result = document_.load_buffer(content_.data(), content_.size());
    if (!result) throw DataFault(line_of(result.offset) + result.description());
}

std::string DataFile::line_of(std::ptrdiff_t offset) const {
    const auto end = content_.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(content_));
    return file_.string() + ":" + std::to_string(1 + std::count(content_.begin(), end, '\n')) +
           ": ";
}

void DataFile::fault(const pugi::xml_node& node, const std::string& what) const {
    throw DataFault(line_of(node.offset_debug()) + "<" + node.name() + ">: " + what);
}

std::string DataFile::required(const pugi::xml_node& node, const char* attribute) const {
    const pugi::xml_attribute found = node.attribute(attribute);
    if (!found) fault(node, std::string("lacks ") + attribute);
    return found.value();
}

double DataFile::number(const pugi::xml_attribute& attribute, const pugi::xml_node& node) const {
    const std::string_view text = attribute.value();
    double value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(value))
        fault(node,
              std::string(attribute.name()) + "=\"" + attribute.value() + "\" is not a number");
    return value;
}

} // namespace engine
