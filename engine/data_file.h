// An XML file of the game's assets. Errors in it are thrown as DataFault, with file and line.
#pragma once

#include <pugixml.hpp>

#include <filesystem>
#include <stdexcept>
#include <string>

namespace engine {

struct DataFault : std::runtime_error {
    using runtime_error::runtime_error;
};

class DataFile {
  public:
    explicit DataFile(const std::filesystem::path& file);

    pugi::xml_node root() const { return document_.document_element(); }
    std::string required(const pugi::xml_node& node, const char* attribute) const;
    double number(const pugi::xml_attribute& attribute, const pugi::xml_node& node) const;
    [[noreturn]] void fault(const pugi::xml_node& node, const std::string& what) const;

  private:
    std::string line_of(std::ptrdiff_t offset) const;

    std::filesystem::path file_;
    std::string content_;
    pugi::xml_document document_;
};

} // namespace engine
