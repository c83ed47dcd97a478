using Quill.Protocol;
using Quill.Referee.Pawns;
using Vantor.Behaviour;
using Vantor.Entities;
using VantorDI;
using Zeph.Air;
using Zeph.Bots;
using Zeph.Weapons;

namespace Zeph.Tests.Bots;

/// <summary>Tasks that tree files can name, on a frigate east of an island and a carrier west of it.</summary>
public sealed class TreeTaskTests : IDisposable
{
    const string Variables = """
        variable ControlledEntity EntityAIData
        variable IdAIData IdAIData
        variable Target EntityAIData
        variable Found EntityAIData
        variable Kind BotType
        variable Place Vector3
        variable Number int
        variable Id uint

        """;

    readonly TestBattle _Battle = TestBattle.Range(new PlacedShip("velnar", 490, -150, -90), new PlacedShip("empyrant", 230, -150, 90, Team: 1));

    Entity Carrier => _Battle.Ship(1);

    public void Dispose() => _Battle.Dispose();

    [Fact]
    public void A_tree_can_choose_among_the_pawns_of_its_player()
    {
        uint id = _Battle.ShipId(1);
        foreach (string task in (string[])["SelectMainPawn", "SelectRandomPawn", "SelectPawnByEntity InputEntity=$ControlledEntity"])
        {
            var tree = Read(task + " OutputEntity=$Found OutputPawnType=$Kind");
            Assert.Equal(Status.Success, tree.Root.Tick());
            Assert.Equal((Carrier, BotType.Carrier), (EntityIn(tree, "Found"), tree.Blackboard.Get<BotType>("Kind")));
        }

        var byId = Read("SetEntityDataById LookingId=$Id OutputEntity=$Found");
        Assert.Equal(Status.Running, byId.Root.Tick());
        byId.Blackboard.Set("Id", id);
        Assert.Equal(Status.Success, byId.Root.Tick());
        Assert.Equal(Carrier, EntityIn(byId, "Found"));

        var squadron = _Battle.World.Create(default(SquadronTag));
        _Battle.World.AddBuffer<SquadronParticipantElement>(squadron)
            .AddRange(new() { Entity = _Battle.OwnShip }, new() { Entity = Carrier });
        var leader = Read("GetSquadronLeader SquadronEntity=$Target OutputEntity=$Found", target: squadron);
        Assert.Equal(Status.Failure, leader.Root.Tick());
        _Battle.World.Add<SquadronLeaderTag>(Carrier);
        Assert.Equal(Status.Success, leader.Root.Tick());
        Assert.Equal(Carrier, EntityIn(leader, "Found"));
    }

    [Fact]
    public void A_tree_knows_what_lies_ahead_what_land_hides_and_which_weapons_a_lesson_wants()
    {
        Assert.Equal(Status.Success, Read("ForwardLookAtTarget").Root.Tick());
        Assert.Equal(Status.Failure, Read("HaveDirectVision").Root.Tick());
        Assert.Equal(Status.Success, Read("EntityValid").Root.Tick());
        Assert.Equal(Status.Failure, Read("PreferredBotWeaponType TargetBotWeaponType=Rocket").Root.Tick());
        _Battle.Get<AIService>().TargetBotWeaponType = PreferredBotWeaponType.Rocket;
        Assert.Equal(Status.Success, Read("PreferredBotWeaponType TargetBotWeaponType=Rocket").Root.Tick());

        var north = _Battle.World.Create(new WorldMatrix(Matrix4x4.CreateTranslation(230, 0, 0)));
        Assert.Equal(Status.Failure, Read("ForwardLookAtTarget", target: north).Root.Tick());
        _Battle.World.Destroy(north);
        Assert.Equal(Status.Failure, Read("EntityValid", target: north).Root.Tick());
    }

    [Fact]
    public void A_tree_can_pull_the_trigger_and_let_it_go_and_finds_the_launcher_of_a_kind_of_aircraft()
    {
        Read("StartShoot").Root.Tick();
        Assert.True(_Battle.World.Get<FireData>(Carrier).Fire);
        Read("FinishShoot").Root.Tick();
        Assert.False(_Battle.World.Get<FireData>(Carrier).Fire);

        var launcher = Read("ChoosePawnLauncher PawnType=Airplane SelectedWeaponGroupId=$Number SquadronId=$Id");
        Assert.Equal(Status.Success, launcher.Root.Tick());
        uint aircraft = _Battle.Get<ISquadronInfoService>().GetSquadronParticipants(launcher.Blackboard.Get<uint>("Id"))[0];
        Assert.Equal(PawnType.Airplane, _Battle.Get<IPawnService>().GetPawnType(aircraft));
        Assert.Equal(Status.Failure, Read("ChoosePawnLauncher PawnType=Ship SelectedWeaponGroupId=$Number SquadronId=$Id").Root.Tick());
    }

    [Fact]
    public void A_tree_can_wait_reckon_and_roam()
    {
        var wait = Read("CheckTimeUp WaitRangeMap=[[0,2],[1,2]]");
        Assert.Equal(Status.Failure, wait.Root.Tick());
        _Battle.Run(2.1);
        Assert.Equal(Status.Success, wait.Root.Tick());

        foreach (var (operation, result) in (ReadOnlySpan<(string, int)>)[("Add", 9), ("Subtract", 5), ("Divide", 3), ("Set", 2)])
        {
            var sum = Read($"ComputeBlackboardFields Result=$Number ValueA=7 ValueB=2 Operation={operation}");
            sum.Root.Tick();
            Assert.Equal(result, sum.Blackboard.Get<int>("Number"));
        }

        var roam = Read("RandomPosition Output=$Place Radius=50");
        roam.Root.Tick();
        var place = roam.Blackboard.Get<Vector3>("Place");
        roam.Root.Tick();
        Assert.InRange(place.Length(), 0.001f, 50);
        Assert.Equal(place, roam.Blackboard.Get<Vector3>("Place"));
    }

    static Entity EntityIn(Tree tree, string variable) => tree.Blackboard.Get<EntityAIData>(variable).Entity;

    /// <summary>A tree of the carrier's, whose target is the frigate unless another is given.</summary>
    Tree Read(string task, Entity? target = null)
    {
        var tree = TreeReader.Read("Test", _ => Variables + task);
        tree.Blackboard.Set("ControlledEntity", new EntityAIData { Entity = Carrier });
        tree.Blackboard.Set("Target", new EntityAIData { Entity = target ?? _Battle.OwnShip });
        tree.Blackboard.Set("IdAIData", new IdAIData { ShortPlayerId = 1 });
        tree.BuildUp(_Battle.Get<Container>(), id: 1);
        return tree;
    }
}
