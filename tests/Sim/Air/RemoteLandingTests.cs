using Vantor.Entities;
using Zeph.Tests.Lifecycle;

namespace Zeph.Tests.Air;

/// <summary>A landing craft that another client drives.</summary>
public sealed class RemoteLandingTests : IDisposable
{
    static readonly Vector3 _Water = new(0, 0, 0), _Beach = new(0, 1, 5), _Post = new(3, 2, 8);

    readonly BattleWorld _Battle = new(area: "Zeph.Air.Landing");

    World World => _Battle.World;

    public void Dispose() => _Battle.Dispose();

    [Fact]
    public void It_sets_up_only_where_it_is_seen_to_arrive()
    {
        var craft = Launch(isHeardOf: true);
        _Battle.Step(frames: 300);
        Assert.Equal(_Water, World.Get<TransformData>(craft).Position);
        Assert.False(World.Has<LandingReady>(craft));

        World.Place(craft, new TransformData(_Post + 0.5f * Vectors.Right));
        _Battle.Step(frames: 200);
        Assert.True(World.Has<LandingReady>(craft));
    }

    [Fact]
    public void It_goes_on_to_its_post_when_that_client_falls_silent()
    {
        var craft = Launch(isHeardOf: false);
        _Battle.Step(frames: 600);
        Assert.InRange(Vector3.Distance(_Post, World.Get<TransformData>(craft).Position), 0, 0.3f);
        Assert.True(World.Has<LandingReady>(craft));
    }

    Entity Launch(bool isHeardOf)
    {
        var track = World.Create();
        World.AddBuffer<LandingPointTrackStep>(track).AddRange(
            [.. new[] { _Water, _Beach, _Post }.Select(place => new LandingPointTrackStep
            {
                Position = place,
                Normal = Vectors.Up,
                Rotation = Quaternion.Identity,
            })]);

        var ship = World.Create();
        World.AddBuffer<LandingStep>(ship);
        var craft = World.Instantiate(World.Prototypes.Get(PrefabPaths.Ships + "pawn_landing_bolgard"), _Water, Quaternion.Identity);
        World.AddBuffer<LandingQueueElement>(ship).Add(new() { Entity = craft });
        World.Remove<NeedInitialize>(craft);
        World.Add<RemoteTag>(craft);
        World.Disable<LandingDeploymentData>(craft);
        World.Get<NetworkMovementInput>(craft).ShouldUpdate = isHeardOf;
        World.Get<LandingPointTrackData>(craft).Track = track;
        World.Disable<LandingPointTrackData>(craft);
        return craft;
    }
}
