/*
 * Ticks SelectTargetInRadiusForAssistMotherShip once on a small tree and checks which enemy it
 * writes to Target. The squadron is a bare entity whose OwnerData points to another bare entity
 * with TargetData, so the test sets by hand what the ship aims at. The carrier of the battle
 * supplies the controlled entity and the defence point.
 */
using Vantor.Behaviour;
using Vantor.Entities;
using VantorDI;
using Zeph.Bots;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Weapons;

namespace Zeph.Tests.Bots;

public sealed class SquadronTargetTests
{
    [Fact]
    public void A_squadron_helps_against_what_its_ship_aims_at_as_long_as_that_is_near_her()
    {
        using var battle = TestBattle.Range(
            new PlacedShip("empyrant", 0, -300), new PlacedShip("tarrick", -60, -180, Team: 1), new PlacedShip("velnar", 60, -180, Team: 1));
        var world = battle.World;
        battle.RunUntil(() => world.Buffer<PossibleTarget>(battle.OwnShip).Count >= 2, 20);
        var ship = world.Create(default(TargetData));
        var squadron = world.Create(new OwnerData { Entity = ship });

        // Both enemies are tried in turn, so a task that clung to one of them would fail.
        foreach (int aimedAt in (ReadOnlySpan<int>)[2, 1])
        {
            world.Get<TargetData>(ship).Target = battle.Ship(aimedAt);
            Assert.Equal(battle.Ship(aimedAt), ChooseWithin(200));
        }

        // Both enemies were placed about 134 from the carrier, the root of 60² + 120²: inside 200,
        // but outside 50.
        Assert.Equal(Entity.Null, ChooseWithin(50));

        Entity ChooseWithin(int radius)
        {
            var tree = TreeReader.Read("Test", _ => $"""
                variable ControlledEntity EntityAIData
                variable Squadron EntityAIData
                variable Target EntityAIData
                variable DefencePoint Vector3
                SelectTargetInRadiusForAssistMotherShip TargetAIData=$Target AggroRadius={radius}
                """);
            tree.Blackboard.Set("ControlledEntity", new EntityAIData { Entity = battle.OwnShip });
            tree.Blackboard.Set("Squadron", new EntityAIData { Entity = squadron });
            tree.Blackboard.Set("DefencePoint", battle.PoseOf(battle.OwnShip).Position);
            tree.BuildUp(battle.Get<Container>(), id: 0);
            tree.Root.Tick();
            return tree.Blackboard.Get<EntityAIData>("Target").Entity;
        }
    }
}
