using Zeph.UI;

namespace Zeph.Hud;

/// <summary>The screens of a battle.</summary>
public sealed class GameUIService : UIPanelService
{
    public override IReadOnlyList<UIState> States { get; } =
    [
        new PrepareUIState(),
        new ShipUIState(),
        new HelicopterUIState(),
        new HelicopterLandingUIState(),
        new LandingUIState(),
        new KamikazeUIState(),
        new DeadUIState(),
        new ObserverUIState(),
        new ObserverHideUIState(),
        new MatchEndUIState(),
        new StartMatchUIState(),
    ];
}
