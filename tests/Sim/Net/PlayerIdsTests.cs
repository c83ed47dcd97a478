/*
 * Checks that the service numbers players by their place in the listed configs, and that a later
 * snapshot can add a player but not renumber a listed one.
 */
using Quill.Protocol.Configs;
using VantorDI;
using Zeph.Online.Backend;

namespace Zeph.Net;

public sealed class PlayerIdsTests
{
    [Fact]
    public void Players_are_numbered_by_the_room_s_list_and_a_snapshot_only_adds_to_it()
    {
        var account = new AccountInfoService();
        var ids = new PlayerIdsService();
        var listed = new PlayerConfigs { Players = [new() { Id = "bot" }, new() { Id = account.PlayerId }] };
        new Container().RegisterInstance(account).RegisterInstance(listed).Inject(ids);
        ids.Load();

        ids.ReceiveSnapshotDataUpdate(
            [new() { Id = "bot", ShortPlayerId = 5 }, new() { Id = "late", ShortPlayerId = 7 }, new() { Id = "x" }], timestamp: 0);

        // The bot keeps index 0 despite the snapshot's 5; x came without a short id, so asking for
        // one throws.
        Assert.Equal((0, 1, "late"), (ids.GetShortId("bot"), ids.LocalShortPlayerId, ids.GetId(7)));
        Assert.Throws<ArgumentException>(() => ids.GetShortId("x"));
    }
}
