/*
 * Lets trees and captains act in a running battle: a tree written in code, one node alone, and the
 * captain of the first battle. The battle has two ships, the player's (0) and an enemy 130 away
 * (1), and it is the enemy that the tests put under control. Time passes inside RunUntil, whose
 * condition also runs the node and the captain in the last two tests.
 */
using Quill.BehaviourTrees;
using Quill.Protocol;
using Quill.Protocol.Messages;
using VantorDI;
using Zeph.Bots;
using Zeph.Bots.Scripted;
using Zeph.Core;

namespace Zeph.Tests.Bots;

public sealed class ScriptedUnitTests : IDisposable
{
    readonly TestBattle _Battle = TestBattle.Range(new PlacedShip("tarrick", 0, -260, 90), new PlacedShip("orsundar", 0, -130, 90, Team: 1));

    public void Dispose() => _Battle.Dispose();

    [Fact]
    public void A_ship_with_a_script_takes_a_gun_in_hand_sails_on_and_fires_at_the_player()
    {
        var ship = _Battle.Ship(1);
        var shots = _Battle.Collect<ShootData>();
        var start = _Battle.PoseOf(ship).Position;
        var mind = new SceneObject("Script").Add(new ScriptletAIController { Script = Write });
        mind.InitializeView(_Battle.World, ship);

        _Battle.RunUntil(() => shots.Count > 0, 30);

        Assert.Equal(1, shots[0].ProjectileId.GetShortPlayerId());
        // Heading 90 points along +X, so sailing ahead shows in X.
        Assert.True(_Battle.PoseOf(ship).Position.X > start.X + 2);

        static void Write(BehaviourTree tree)
        {
            // A sequence goes on only when a step has succeeded, so the gun is in hand and aimed
            // before Shoot is reached.
            var steps = tree.AddChild<SequenceTask>();
            steps.AddChild(new SelectWeaponGroup { GroupId = 0 });
            steps.AddChild(new MoveNode { Input = Vector2.UnitY });
            steps.AddChild(new LookAt { TargetShortPlayerId = 0 });
            steps.AddChild<Shoot>();
        }
    }

    [Fact]
    public void A_script_can_ask_for_its_players_ship_until_it_has_it()
    {
        var tree = new BehaviourTree { Blackboard = new Blackboard() };
        tree.Blackboard.Set(BlackboardConstants.IdAIData, new IdAIData { ShortPlayerId = 1 });
        tree.AddAndBuildUpChild<ChooseMainPawnNode>(_Battle.Get<Container>());

        // The condition itself runs the tree, so the node is asked again until the pawn is there.
        _Battle.RunUntil(() => tree.Run() is TaskStatus.Success, 3);

        Assert.True(_Battle.World.Has<ControlTag>(tree.Blackboard.Get<EntityAIData>(BlackboardConstants.ControlledEntity)!.Entity));
    }

    [Fact]
    public void The_captain_for_a_players_very_first_battle_can_sail_a_ship()
    {
        using var captain = new FirstBattleThicketPlayerAIController();
        captain.Init(1);
        var start = _Battle.PoseOf(_Battle.Ship(1)).Position;

        // Nothing is asserted after this: the ship has to get more than 5 from her start within
        // the limit of 30.
        _Battle.RunUntil(HasSailed, 30);

        bool HasSailed()
        {
            captain.Update();
            return Vector3.Distance(_Battle.PoseOf(_Battle.Ship(1)).Position, start) > 5;
        }
    }
}
