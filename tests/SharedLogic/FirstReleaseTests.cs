/*
 * Feeds a stored profile to the current code and checks that what its player owned still comes out
 * of the modules. The profile lies beside the test binaries and is read in the constructor, which
 * xunit runs before the test, while Dispose lets the player go afterwards. The assertions ask the
 * modules rather than the raw state, so they also cover whatever loading does to old data.
 */
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Players;
using TamberLib.Serialization;
using TamberLib.State.Formats;
using TamberLib.Tables;

namespace TamberLib;

/// <summary>A player of version 0.1.0, whose profile is in <c>FirstRelease.profile</c> as that version saved it after two weeks.</summary>
public sealed class FirstReleaseTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor body, so the clock is already fixed when the
    /// profile starts.
    /// </summary>
    readonly TestPlayer _Player = new() { Now = new DateTime(2026, 12, 29, 20, 0, 0, DateTimeKind.Utc) };

    public FirstReleaseTests() =>
        _Player.Start(Serializer.Deserialize<UserProfile>(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "FirstRelease.profile"))));

    public void Dispose() => _Player.Dispose();

    [Fact]
    public void Keeps_name_level_money_ships_upgrades_and_season()
    {
        var inventory = _Player.Get<InventoryModule>();
        string[] money = [CurrencyConstants.SoftCurrencyItemId, CurrencyConstants.HardCurrencyItemId, CurrencyConstants.UpgradeCurrencyItemId];
        Assert.Equal([702_432L, 513, 1_409], money.Select(inventory.GetInventoryItemCount));
        Assert.Equal(("SteadyMarlin", 16), (_Player.Get<NicknameModule>().Username, _Player.Get<AccountExperienceModule>().CurrentLevel));

        var ships = _Player.Get<ShipModule>();
        string[] names = ["destroyer_tarrick", "frigate_merrowane", "frigate_sorvennar", "hovercraft_skimmard", "wingship_alcyrane"];
        Assert.Equal(names.Select(name => "pawn_ship_" + name), ships.ShipItems.Select(inventory.GetTemplateId).Order(StringComparer.Ordinal));
        Assert.Equal("pawn_ship_frigate_sorvennar", inventory.GetTemplateId(ships.CurrentShipId!));

        // Items without an upgrade state give null and count as 0 in this sum over the inventory.
        Assert.Equal(65, inventory.State.States.Keys.Sum(id => _Player.Get<UpgradeItemModule>().GetState(id)?.AllUpgradesCount ?? 0));
        var pass = _Player.Get<BattlePassModule>();
        Assert.Equal((BattlePassModule.RookieBPSeasonId, 28_900), (pass.CurrentSeason, pass.AccumulatedExperience));
    }
}
