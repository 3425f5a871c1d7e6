#pragma once

#include <cstddef>
#include <pugixml.hpp>
#include <string>

#include "engine/draw/texture.h"

namespace Util {

// -- XML. A document that can't be read or parsed is empty, so that readers fall back to their defaults.
bool LoadXmlDoc(const std::string& resourcePath, pugi::xml_document& document);  // false: not read
bool LoadXmlFromWriteablePath(const std::string& name, pugi::xml_document& document);

// -- Files and folders of the file system
int AccessFolderOrFile(const std::string& path, int mode);       // 0 when allowed; mode 0 asks for existence
bool CreateDir(const std::string& path);                         // true when it exists already
void DeleteFolderAndFile(const std::string& folder, int depth);  // depth 0 empties it, 1 removes it too
bool RenameFile(const std::string& from, const std::string& to);
bool RemoveFile(const std::string& path);
bool WriteFile(const std::string& path, const void* data, size_t size);  // whole or not at all

// -- Pictures from the network; "" when the address gives no usable file name
std::string GetFileNameFromURL(const std::string& url);
std::string GetImageNoticeFilePathFromURL(const std::string& url);
std::string GetZaftonProfileImgFilePathFromURL(const std::string& url, const std::string& userKey);
Ref<engine::Texture> CreateTextureFromUrlData(const void* data, size_t size);  // none when it is no picture

}  // namespace Util
