using Vantor.Controls;
using Zeph.Abilities;
using Zeph.Hud.Hull;
using Zeph.Lifecycle;
using Zeph.Physics;

namespace Zeph.Tests.Abilities;

public sealed class BurningAndFloodingTests
{
    [Theory]
    [InlineData("Fire_2", 1)]
    [InlineData("Sink_2", 0.5f)]
    public void The_room_counts_each_tick_once_and_ends_the_effect_on_time(string effect, float power)
    {
        using var battle = TestBattle.Range(new PlacedShip("tarrick", 0, -260), new PlacedShip("tarrick", 120, -260, Team: 1));
        var world = battle.World;
        var ship = battle.OwnShip;
        float full = battle.HealthOf(0);
        battle.Afflict(0, effect, seconds: 5);
        battle.Wait(2);
        Assert.Equal(power, PowerShare());

        battle.RunUntil(() => world.Buffer<ActiveStatusEffectData>(ship).IsEmpty, limitSeconds: 5.1);
        battle.Wait(1.2);
        Assert.InRange(1 - battle.HealthOf(0) / full, 0.039f, 0.061f);
        Assert.Equal(battle.HealthOf(0), world.Get<HealthData>(ship).RawHealth);
        Assert.Equal(1, PowerShare());

        float PowerShare()
        {
            var engine = world.EngineOf(ship);
            return engine.CurrentEnginePower / engine.MaxEnginePower;
        }
    }

    [Fact]
    public void A_submarine_burns_only_while_she_is_up()
    {
        using var battle = TestBattle.Range(new PlacedShip("undrelle", 0, -260), new PlacedShip("tarrick", 120, -260, Team: 1));
        float full = battle.HealthOf(0);
        battle.Tap(Key.C);
        battle.RunUntil(() => battle.World.IsUnderWater(battle.OwnShip), limitSeconds: 10);
        battle.Afflict(0, "Fire_2", seconds: 30);
        battle.Wait(4);
        Assert.Equal(full, battle.HealthOf(0));
        Assert.False(IsFireShown() || battle.World.BurnsOrFloods(battle.OwnShip));

        battle.Tap(Key.C);
        battle.RunUntil(() => !battle.World.IsUnderWater(battle.OwnShip), limitSeconds: 20);
        battle.Wait(2.5);
        Assert.True(battle.HealthOf(0) < full);
        Assert.True(IsFireShown());

        bool IsFireShown() => battle.Get<StatusEffectsPanelSettings>().Views.Any(view => view.RectTransform.Object.Active);
    }
}
