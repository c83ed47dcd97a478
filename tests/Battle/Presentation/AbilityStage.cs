using Quill.Online.Rooms;
using Quill.Protocol.Snapshots;
using Vantor.Entities;
using Zeph.Abilities;
using Zeph.Abilities.Use;
using Zeph.Core;
using Zeph.Items;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Tests.Lifecycle;

namespace Zeph.Tests.Presentation;

/// <summary>A view range on which ships see each other, use their abilities, burn and flood.</summary>
sealed class AbilityStage : IDisposable, IMessageSender
{
    readonly List<StatusEffectSnapshot> _Effects = [];

    /// <summary>Needs a current app; a sea must be added afterwards.</summary>
    public AbilityStage()
    {
        Range = new ViewRange(
            container =>
            {
                container.RegisterInstance(new AbilityService());
                container.RegisterInstance(new StatusEffectService());
                container.RegisterInstance(new PlayerIdsService());
                container.RegisterInstance<IMessageSender>(this);
            },
            "Zeph.Abilities", "Zeph.Detection")
        {
            // Ships of this client would have to report to a room what they do to each other.
            SpawnsCopies = true,
        };
        World.Create(new GameInProgressTag());
        World.Create(new CameraInfo { Position = new Vector3(0, 10, 0) });
    }

    public ViewRange Range { get; }
    public World World => Range.World;

    int Now => World.Singleton<ServerTime>().ServerTimestamp;

    public void Dispose() => Range.Dispose();

    /// <summary>There is no room to receive what the player's ship reports.</summary>
    void IMessageSender.SendMessage<T>(T message, bool reliable) { }

    /// <summary>Spawns the player's ship, from which everything is seen.</summary>
    public uint Own(string name, Vector3 place, float heading)
    {
        Range.Get<PlayedRoom>().SpawnPlayer(ShipRoster.Require(name), place, Rotations.Euler(0, heading, 0));
        return PlayedRoom.PlayerShipId;
    }

    public uint Other(string name, Vector3 place, float heading, byte team) =>
        Range.Get<PlayedRoom>().SpawnOther(ShipRoster.Require(name), place, Rotations.Euler(0, heading, 0), team)!.Value;

    /// <summary>Uses the ability regardless of its cooldown and its charges.</summary>
    public void Use<TKind>(Entity ship) where TKind : IComponent =>
        World.BeginUse(World.Buffer<AbilityElementData>(ship).Select(ability => ability.Entity).First(World.Has<TKind>), Now);

    /// <summary>The ship has these effects from now on, and no others.</summary>
    public void Afflict(Entity ship, params string[] effects)
    {
        uint id = World.Get<GameEntityId>(ship).Id;
        _Effects.RemoveAll(effect => effect.TargetGameId == id);
        _Effects.AddRange(effects.Select(effect => new StatusEffectSnapshot
        {
            SourceGameId = id,
            TargetGameId = id,
            EffectId = effect,
            StartTimestamp = Now,
            EndTimestamp = int.MaxValue,
        }));
        Range.Get<StatusEffectService>().ReceiveSnapshotDataUpdate(_Effects, Now);
    }
}
