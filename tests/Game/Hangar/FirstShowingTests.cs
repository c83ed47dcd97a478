using Quill.Signals;
using Zeph.Hangar;
using Zeph.Signals;

namespace Zeph.Tests.Hangar;

/// <summary>With scenery a ship's models are built on a worker thread, and she appears some frames after she was chosen.</summary>
public sealed class FirstShowingTests
{
    [Fact]
    public void A_ship_that_is_finished_after_the_player_has_gone_back_is_not_shown()
    {
        const string Carrier = "pawn_ship_carrier_aurevanne";
        using var game = new BootedGame(options: new AppOptions { HasScenery = true });
        var signals = game.Get<SignalBus>();
        var hangar = game.Get<MenuSpawnService>();
        string own = hangar.ShownModelId!;

        signals.FireSignal(new SelectShopShipSignal(Carrier, AddToHistory: true));
        signals.FireSignal(new SelectShopShipSignal(own, AddToHistory: true));
        game.App.Step(3);
        Assert.Equal(own, hangar.ShownModelId);

        signals.FireSignal(new SelectShopShipSignal(Carrier, AddToHistory: true));
        game.App.Step(3);
        Assert.Equal(Carrier, game.LookedAt);
    }
}
