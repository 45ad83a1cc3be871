/*
 * Keeps the login's state in four small files in the writable folder. The files contain bare
 * values without names, so each reader has to take them in the order in which its writer puts
 * them, and a change to one side needs the same change on the other. Writers collect the whole
 * content in a stream and then save it, so changing one entry means reading the file, editing the
 * result and writing all of it again.
 */
#include "Scenes/Login/SavedLogins.h"

#include "Core/DeviceFiles.h"
#include "Scenes/Login/PasswordCipher.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLInputStream.h"
#include "vlengine/VLOutputStream.h"

#include <iterator>

using namespace VLEngine;

namespace {

constexpr const char* kLoginsFile = "Account_login_info";
constexpr const char* kServerListFile = "ServerList_info";
constexpr const char* kLastServerFile = "Server_name_info";
constexpr const char* kAgreementFile = "AgreeTheAgreement";

// Together with the login being saved, the file holds five at most.
constexpr std::size_t kMaxOlderLogins = 4;

}  // namespace

std::optional<std::vector<st_UserLoginInfo>> readSavedLogins() {
    // Lets callers tell a missing file from one that holds no logins.
    if (!VLFile::isFileExists(writablePath(kLoginsFile).c_str())) return std::nullopt;
    VLInputStream file(writablePath(kLoginsFile).c_str());
    std::vector<st_UserLoginInfo> logins;
    for (int left = file.readInt(); left > 0; --left) {
        // The braces matter: they guarantee that the reads run from left to right, which the
        // arguments of an ordinary function call don't.
        const st_UserLoginInfo login{file.readString(), decryptPassword(file.readString()), file.readString(),
                                     file.readInt()};
        // A file that ends early still yields the logins before the break. The half-read one is
        // dropped.
        if (file.hasFailed()) break;
        logins.push_back(login);
    }
    return logins;
}

void saveLogin(const st_UserLoginInfo& login) {
    auto logins = readSavedLogins().value_or(std::vector<st_UserLoginInfo>());
    // Makes room for the new login. With A, B, C, D and E in the file, saving F drops E and leaves
    // F, A, B, C, D.
    if (logins.size() > kMaxOlderLogins) logins.resize(kMaxOlderLogins);
    std::erase_if(logins, [&](const auto& older) { return older.strAccName == login.strAccName; });
    logins.insert(logins.begin(), login);

    VLOutputStream file;
    file.writeInt(static_cast<int>(logins.size()));
    for (const st_UserLoginInfo& saved : logins) {
        file.writeString(saved.strAccName);
        // When encryption fails, this stores an empty text and not the plain password.
        file.writeString(encryptPassword(saved.strPwd));
        file.writeString(saved.strServerName);
        file.writeInt(saved.nLine);
    }
    file.saveToFile(writablePath(kLoginsFile).c_str());
}

bool __NEWSERVER_LIST_INFO__::addPage(const ServerListPage& page) {
    // An index equal to the size appends. With 30 servers, a page from 20 on replaces the last
    // ten, one from 30 on is added, and one from 31 on is refused with the list and version
    // unchanged.
    if (page.first < 0 || page.first > std::ssize(servers)) return false;
    version = page.version;
    servers.resize(static_cast<std::size_t>(page.first));
    servers.insert(servers.end(), page.servers.begin(), page.servers.end());
    return true;
}

__NEWSERVER_LIST_INFO__ readServerList() {
    VLInputStream file(writablePath(kServerListFile).c_str());
    __NEWSERVER_LIST_INFO__ list;
    list.version = file.readInt();
    const int total = file.readInt();
    file.readInt();  // the count in this file
    // Counts by the size of the whole list. A file with 20 of 40 servers therefore fails at the
    // 21st, and the caller gets an empty list with version 0.
    for (int left = total; left > 0; --left) {
        const __NEWSERVER_INFO__ server{file.readString(), file.readString(),
                                        static_cast<ServerStatus>(file.readByte()),
                                        static_cast<std::uint8_t>(file.readByte())};
        // An older client may have stored a part of the list. Without a version, the server sends all of it.
        if (file.hasFailed()) return {};
        list.servers.push_back(server);
    }
    return list;
}

void saveServerList(const __NEWSERVER_LIST_INFO__& list) {
    const int count = static_cast<int>(list.servers.size());
    VLOutputStream file;
    file.writeInt(list.version);
    file.writeInt(count);  // of the whole list
    file.writeInt(count);  // in this file
    for (const __NEWSERVER_INFO__& server : list.servers) {
        file.writeString(server.displayName);
        file.writeString(server.loginName);
        file.writeByte(static_cast<int>(server.status));
        file.writeByte(server.lineCount);
    }
    file.saveToFile(writablePath(kServerListFile).c_str());
}

std::optional<LastServer> readLastServer() {
    VLInputStream file(writablePath(kLastServerFile).c_str());
    // Covers both a missing and an empty file.
    if (file.getSize() == 0) return std::nullopt;
    return LastServer{file.readString(), file.readByte() == 1};
}

void saveLastServer(const LastServer& server) {
    VLOutputStream file;
    file.writeString(server.displayName);
    file.writeByte(server.isOneLine ? 1 : 0);
    file.saveToFile(writablePath(kLastServerFile).c_str());
}

int readAgreement() {
    return VLInputStream(writablePath(kAgreementFile).c_str()).readInt();
}

void toggleAgreement() {
    VLOutputStream file;
    // Only 0 turns into 1. Any other stored value goes back to 0.
    file.writeInt(readAgreement() == 0 ? 1 : 0);
    file.saveToFile(writablePath(kAgreementFile).c_str());
}
