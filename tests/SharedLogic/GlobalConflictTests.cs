/*
 * Checks the rules of the global conflict: which states the validator rejects, which nodes a team
 * can reach, when a point of interest can be deployed, and how states survive serialization. The
 * tests share one small valid state, Sound, and derive variants from it with record copies, so
 * each variant differs from a valid state only in what its test names. The remaining tests build
 * points and players by hand and probe the instant at which a deployment ends.
 */
using TamberLib.Remote.GlobalConflict;
using TamberLib.Serialization;

namespace TamberLib;

public sealed class GlobalConflictTests
{
    static readonly TimeSpan _Hour = TimeSpan.FromHours(1);

    /// <summary>
    /// Builds a new state on each access, so no test can disturb another. It must pass the
    /// validator without a message: every row of the fault test relies on that to blame its message
    /// on the one change it makes.
    /// </summary>
    static GlobalConflictState Sound => new()
    {
        Id = "strait",
        Teams = ["red"],
        MaxPointsOfInterestAtNode = 1,
        MaxSameTypePointsOfInterestAtNode = 1,
        Map = new MapState
        {
            TextureId = "strait",
            Nodes =
            [
                new() { Id = 1, NodeStatus = NodeStatus.Base, BaseForTeam = "red", LinkedNodes = [2, 3], PositionX = 1, PositionY = -1 },
                new() { Id = 2, NodeStatus = NodeStatus.Captured, Owner = "red", WinPoints = 1, LinkedNodes = [1, 3] },
                new() { Id = 3, WinPoints = 1 },
            ],
        },
        Stages =
            [.. new[] { StageType.Donation, StageType.Battle, StageType.Final }.Select(id => new StageDef { Id = id, Period = _Hour })],
        DonationBonusLevels = [new() { Level = 1, Team = true }],
        DonationBonuses = [new() { Level = 1, Team = true, Value = 0.25m }],
        Quests = [Quest(0)],
    };

    /// <summary>
    /// The quest rows show how one change gives one message: levels 0, 1, 3 lack 2 and report a
    /// gap, while 2, 3 have no gap but start above 0. Node 1 sits at (1,-1) and is accepted, so a
    /// coordinate of 1 is still on the map and 1.01 is not.
    /// </summary>
    [Theory]
    [InlineData("nothing", null)]
    [InlineData("gap", "Quest level 2 is missed in the sequence.")]
    [InlineData("late", "Quest level 0 must be minimum level")]
    [InlineData("bare level", "Team donation level 2 dont has bonuses.")]
    [InlineData("homeless", "blue dont have base node (Node Status).")]
    [InlineData("general", "PointOfInterest for general lvl 1 not defined.")]
    [InlineData("no final", "ValidateStages validator failed with error ")]
    [InlineData("twin", "ValidateBaseNodeForTeam validator failed with error ")]
    [InlineData("off the map", "4 position (1.01,0) is out of the map.")]
    [InlineData("stranger", "Node#4.BaseForTeam has invalid value 'blue'.")]
    [InlineData("never drawn", "Total weight of all quests t lvl 1 is 0.")]
    [InlineData("spent", "fort deploy time can't be 0")]
    public void One_fault_gives_one_message(string fault, string? expected)
    {
        // The name "nothing" has no arm of its own and falls through to the unchanged state; a
        // misspelt fault name would do the same and then fail on the missing message.
        var state = fault switch
        {
            "gap" => Sound with { Quests = [Quest(0), Quest(1), Quest(3)] },
            "late" => Sound with { Quests = [Quest(2), Quest(3)] },
            "bare level" => Sound with { DonationBonusLevels = [.. Sound.DonationBonusLevels, new() { Level = 2, Team = true }] },
            "homeless" => Sound with { Teams = ["red", "blue"] },
            "general" => Sound with { GeneralsCount = 1 },
            "no final" => Sound with { Stages = Sound.Stages![..2] },
            "twin" => Sound with { Teams = ["red", "red"] },
            "off the map" => With(new() { Id = 4, WinPoints = 1, PositionX = 1.01f }),
            "stranger" => With(new() { Id = 4, WinPoints = 1, BaseForTeam = "blue" }),
            "never drawn" => Sound with { Quests = [Quest(0), Quest(1) with { Weight = 0 }] },
            "spent" => Sound with { PointsOfInterest = [new() { Id = "fort", DeployCooldown = _Hour, Bonuses = [new()] }] },
            _ => Sound,
        };
        ValidatorMessageCollection messages = [];

        // SingleOrDefault throws on a second message, so a fault that also trips another rule
        // fails the test. Without any message it yields "none", which is what the valid row
        // expects. Only the start is compared, because some messages go on after the expected
        // text.
        Assert.Equal(expected is null, new GlobalConflictValidatorDummy().IsValid(state, messages));
        Assert.StartsWith(expected ?? "none", messages.Select(message => message.Message).SingleOrDefault("none"));
    }

    [Fact]
    public void A_node_is_reachable_once_from_each_owned_neighbour_and_a_base_never()
    {
        // Red holds node 1 as its base and node 2 as owner. Node 1 links to 2 and 3, node 2 to 1
        // and 3, so 3 appears twice, once per link. With includeOwned node 2 is added through node
        // 1, but base 1 stays out although node 2 links to it.
        Assert.Equal([3, 3], Sound.GetReachableNodes("red").Select(node => node.Id));
        Assert.Equal([2, 3, 3], Sound.GetReachableNodes("red", includeOwned: true).Select(node => node.Id));
    }

    [Fact]
    public void A_point_can_be_deployed_again_as_soon_as_its_last_deployment_ends()
    {
        var point = new PointOfInterest { NodeId = 2, NextDeploy = new DateTime(2027, 1, 1), OwnerTeam = "red" };
        var red = new PlayerState { TeamId = "red" };

        // NextDeploy is an exclusive end: an hour before it the point stands and blocks a new
        // deployment, and at that very instant both answers flip, leaving no gap or overlap.
        Assert.Equal((true, false), (point.IsDeployed(point.NextDeploy - _Hour), point.IsDeployable(red, point.NextDeploy - _Hour)));
        Assert.Equal((false, true), (point.IsDeployed(point.NextDeploy), point.IsDeployable(red, point.NextDeploy)));
        Assert.False(point.IsDeployable(red with { TeamId = "blue" }, point.NextDeploy));
    }

    [Fact]
    public void A_team_finds_its_own_points_that_still_stand()
    {
        var deployed = new DeployedPointsOfInterest();
        // The mine gets the default NextDeploy, which lies in the past, so skipExpired drops it.
        // The null added afterwards is ignored even without skipExpired, which leaves the two
        // forts and a Count of 2.
        foreach (var (id, team, stands) in new[] { ("fort", "red", true), ("fort", "blue", true), ("mine", "red", false) })
            deployed.AddDeployed(new() { Id = id, OwnerTeam = team, NextDeploy = stands ? DateTime.MaxValue : default }, skipExpired: true);
        deployed.AddDeployed(null, skipExpired: false);

        Assert.Equal("fort", Assert.Single(deployed.GetTeamPois("red")).Id);
        Assert.Equal((true, false, 2), (deployed.HasTeamPoi("fort", "blue"), deployed.HasTeamPoi("mine", "red"), deployed.Count));
    }

    [Fact]
    public void Members_that_the_bytes_lack_are_zero_and_the_others_come_back()
    {
        // The input carries a single member value, 7, which lands in PrizePlaces; the members
        // after it fall back to zero or null instead of raising an error.
        var cut = Serializer.Deserialize<GlobalConflictState>([0x91, 7]);

        Assert.Equal((7, 0, null), (cut.PrizePlaces, cut.PrizesCount, cut.Teams));
        // Equivalent compares member by member; record equality would compare the collections by
        // reference and fail on a faithful copy.
        Assert.Equivalent(Sound, Serializer.Deserialize<GlobalConflictState>(Serializer.Serialize(Sound)));
        Assert.Equal([0x9A, 0xC0, 0xC0, 0xC0, 0, 0, 0, 0xC0, 0x90], Serializer.Serialize(new PlayerState())[..9]);
    }

    static GlobalConflictState With(NodeState node) => Sound with { Map = Sound.Map! with { Nodes = [.. Sound.Map.Nodes, node] } };

    /// <summary>
    /// The weight of 1 keeps the total weight of a quest's level above zero, which the validator
    /// demands; the "never drawn" row breaks just that.
    /// </summary>
    static NodeQuest Quest(int level) =>
        new() { Id = $"q{level}", QuestLevel = level, ClientType = "win", ActiveTime = _Hour, DeployCooldown = _Hour, Weight = 1 };
}
