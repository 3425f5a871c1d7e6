#pragma once

#include <optional>
#include <string>

namespace engine {

// -- Where things are. The host sets the folders before the game starts; each ends in "/".
void SetResourceFolder(const std::string& folder);  // the app's resources
void SetResourceOverlayFolder(
    const std::string& folder);                     // lies over them ("" is none): this run's "config.xml"
void SetWritableFolder(const std::string& folder);  // downloads and packs
void SetPrivateFolder(const std::string& folder);   // user defaults, keys; outside the writable folder
const std::string& GetWritableFolder();
const std::string& GetPrivateFolder();

// -- Reading. With "/" in front a path of the file system, else one of the app's resources or of a resource
// pack. A path that climbs out of its root is refused. `quiet` keeps a missing file out of the log.
std::optional<std::string> ReadFile(const std::string& path, bool quiet = false);
void SetReadListener(void (*listener)(const std::string& path));  // tests watch what is read, and when
bool FileExists(const std::string& path);
std::string FindPlainFile(
    const std::string& path);                      // where it lies on the disk; "" in a pack and without one
std::string GetFullPath(const std::string& path);  // the path as it came

// Packs count only while this is on (off until "config.xml" has been read).
void SetUseResourcePacks(bool use);
bool IsUsingResourcePacks();
void CloseResourcePack(const std::string& packPath);  // after it was replaced; "" closes all

// -- Writing: under another name in the same folder, then renamed. False leaves nothing behind.
bool WriteFileAtomically(const std::string& path, const void* data, size_t size);

// Joins below `root`; none when the relative path would leave it.
std::optional<std::string> ResolveBelow(const std::string& root, const std::string& relativePath);

}  // namespace engine
