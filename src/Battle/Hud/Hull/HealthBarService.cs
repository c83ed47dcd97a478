/*
 * Two signals decide which entity each bar follows, and Update then copies that entity's health
 * and stat modifications into its widget. A spawn sets the ship, and a change of control sets or
 * clears the launched unit. Both paths go through Initialize when a unit takes over a widget,
 * because the widget has to forget the previous unit's figures before it gets new ones.
 */
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Localization;
using Zeph.Net;
using Zeph.UI;

namespace Zeph.Hud.Hull;

/// <summary>Keeps the bar of the player's ship, and that of the launched unit which they control.</summary>
public sealed class HealthBarService : HudService
{
    [Dependency] readonly HealthBarPanelSettings _Panel = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;

    Entity _Ship, _Pawn;

    protected override void OnLoad()
    {
        Listen<SpawnSignal>(OnSpawn);
        Listen<LocalPlayerControlChangedSignal>(signal => OnControlChanged(signal.NewControlledEntity));
    }

    protected override void Update()
    {
        Show(_Panel.ShipWidget, _Ship);
        Show(_Panel.PawnWidget, _Pawn);
    }

    void Show(HealthbarWidget widget, Entity unit)
    {
        // A lookup that finds nothing leaves the widget with its last values, so a bar whose
        // entity is Entity.Null simply stops changing.
        if (World.TryGet(unit, out HealthData health))
            widget.UpdateHealth(health);
        if (World.TryGetBuffer<StatModificationElement>(unit, out var modifications))
            widget.UpdateBuffs(modifications);
    }

    void OnSpawn(SpawnSignal spawn)
    {
        // Spawns of other players and of the local player's launched units are passed over. A
        // later main pawn of the local player replaces the stored ship.
        if (!_PlayerIdsService.IsLocal(spawn.ShortPlayerId) || !World.Has<MainPawnTag>(spawn.Entity))
            return;
        _Ship = spawn.Entity;
        Initialize(_Panel.ShipWidget, _Ship);
    }

    void OnControlChanged(Entity unit)
    {
        if (!World.Has<Controlable>(unit))
            return;
        bool isLaunched = !World.Has<MainPawnTag>(unit);
        _Panel.AnimationDriver.Steer(isLaunched);
        // Back on the ship, the launched unit is dropped, and its widget isn't reset, only steered
        // out by the driver above.
        _Pawn = isLaunched ? unit : Entity.Null;
        if (isLaunched)
            Initialize(_Panel.PawnWidget, unit);
    }

    void Initialize(HealthbarWidget widget, Entity unit)
    {
        string itemId = World.Get<ItemIdData>(unit).ItemId;
        widget.Initialize(GameIcons.OfItem(itemId));
        widget.Name.Says(Constants.SharedStringKeys.GetItemNameKey(itemId));
    }
}
