/*
 * Reads the records for updates and the server list from hex bytes numbered in the order they are
 * sent, and has countUp find those numbers in the fields. The flags isForced and isMandatory have
 * the value 1 and are compared first, although they are sent later. The number of entries before a
 * list is not compared.
 */
#include "Protocol/LoginRecords.h"
#include "Protocol/UpdateRecords.h"
#include "support/RecordBytes.h"

namespace {

using test::countUp;
using test::read;

TEST(UpdateRecords, Request) {
    const auto r = read<UpdateRequest>("01 010002 03000000 04000000 010005 010006");
    EXPECT_TRUE(countUp(1, r.kind, r.appName, r.resourceVersion, r.clientVersion, r.lastReport, r.deviceId));
}

TEST(UpdateRecords, ClientOffer) {
    const auto r = read<ClientOffer>("010002 03000000 01");
    EXPECT_TRUE(countUp(1, r.isForced, r.address, r.unused));
}

TEST(UpdateRecords, ResourceOffer) {
    // 02 is the number of packages, so accountAddress is 7 only if both of them were read.
    const auto r =
        read<__MSG_UpdateInfo>("010002 03000000 01 010004 02 010005 010006 010007 010008 09000000");
    EXPECT_TRUE(countUp(1, r.isMandatory, r.baseAddress, r.resourceVersion, r.notes, r.packages.at(0),
                        r.packages.at(1), r.accountAddress, r.installerPackage, r.totalKB));
}

TEST(UpdateRecords, VersionNotes) {
    const auto r = read<VersionNotes>("03 02 010004 010005");
    EXPECT_TRUE(countUp(3, r.unused, r.lines.at(0), r.lines.at(1)));
}

TEST(LoginRecords, ServerListRequest) {
    const auto r = read<ServerListRequest>("01000000 02000000 010003 04000000");
    EXPECT_TRUE(countUp(1, r.storedVersion, r.clientVersion, r.appName, r.channelId));
}

TEST(LoginRecords, ServerListPage) {
    // 01 is the number of servers, which is why the compared values start at 2.
    const auto r = read<ServerListPage>("02000000 03000000 04000000 01 010005 010006 07 08");
    const __NEWSERVER_INFO__& server = r.servers.at(0);
    EXPECT_TRUE(countUp(2, r.version, r.total, r.first, server.displayName, server.loginName, server.status,
                        server.lineCount));
}

}  // namespace
