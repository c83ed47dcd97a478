using Quill.Localization;
using Quill.Protocol;
using Quill.Protocol.Configs;
using Zeph.Hud.Results;
using Zeph.Localization;
using Zeph.Match;
using Zeph.Net;
using Zeph.Net.Pawns;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Hud.Observing;

/// <summary>The message between the loss of the last unit and watching. It leaves the sinking ship in view.</summary>
public sealed class FarewellPanelSettings : Widget, ISceneSetting
{
    public FarewellPanelSettings(IElement panel)
    {
        panel.Add(this);
        var plate = panel.Panel().At(Anchor.Bottom, 0, 64).AsRow(24, padding: new Insets(32, 24));
        plate.Icon("sinking", 56, Palette.Bad);
        var words = plate.Column(4, across: Align.Start);
        words.Label("", TextStyle.ScreenTitle).Says("Game/Observer/Sunk");
        SunkBy = words.Label("", TextStyle.Row).Shown(false);
        words.Label("", TextStyle.Body, Palette.TextMid).Says("Game/Observer/Sunk/Text");
    }

    public Text SunkBy { get; }
}

/// <summary>
/// Tells a player who has sunk their ship, also on the result, and even if they come back to the battle only afterwards.
/// </summary>
public sealed class FarewellService : HudService
{
    [Dependency] readonly FarewellPanelSettings _Panel = null!;
    [Dependency] readonly ResultPanelSettings _ResultPanelSettings = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly PlayersGameStatesService _PlayersGameStates = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly ShipConfigs _ShipConfigs = null!;
    [Dependency] readonly VehicleConfigs _VehicleConfigs = null!;

    (uint Killer, string Captain) _Shown = (0, "");

    uint OwnShip => _PlayerConfigs.Players[_PlayerIdsService.LocalShortPlayerId].Ships[0];

    protected override void Update()
    {
        // A fire, or a shot on its way, may still sink a ship that has survived the battle.
        uint killer = _HealthService.GetKiller(OwnShip);
        if (killer == 0 || !_PlayersGameStates.GetPlayerState(_PlayerIdsService.LocalShortPlayerId).Lose)
            return;
        string captain = _PlayerConfigs.Players[killer.GetShortPlayerId()].Nickname;
        if (_Shown == (killer, captain))
            return;
        _Shown = (killer, captain);
        Show(killer, captain);
    }

    void Show(uint killer, string captain)
    {
        // A player who runs into something counts as their own killer.
        string? item = _PlayerIdsService.IsLocal(killer.GetShortPlayerId()) ? null : ItemOf(killer);
        foreach (var sunkBy in (Text[])[_Panel.SunkBy, _ResultPanelSettings.ResultView.SunkBy])
        {
            sunkBy.Shown(item is not null);
            if (item is not null)
                sunkBy.Says("Game/Observer/SunkBy", Markup.Escape(captain), new LocalizedString(GetItemNameKey(item)));
        }
    }

    /// <summary>The ship that did it, or one of her units, which may outlive her.</summary>
    string? ItemOf(uint killer) =>
        _VehicleConfigs.Vehicles.Find(unit => unit.GameId == killer.GetPawnId())?.VehicleItemId
        ?? _ShipConfigs.Ships.Find(ship => ship.GameId.GetShortPlayerId() == killer.GetShortPlayerId())?.ShipItemId;
}
