using System.Reflection;
using Quill.Rendering.Effects;
using Zeph.Air.Flight;
using Zeph.Air.Landing;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Lifecycle.Launching;
using Zeph.Physics.Driving;
using Zeph.Weapons;

namespace Zeph.Tests;

/// <summary>
/// Online most pawns are copies, which another client runs and this one only leads after it. A view or a sound that reads what a pawn's own
/// client alone sets shows nothing of them: ships idle at full speed, turrets turn without a sound. Whoever does so stands here with the
/// reason.
/// </summary>
public sealed class OwnersValuesTests
{
    static readonly (string Reader, string Reads, string Reason)[] _Readers =
    [
        ("BattleMusicService", "ProjectileDangerAlertData.MissileDangers", "the music follows the player's own danger"),
        ("BattleVoiceDirectorService", "WeaponGroupStatusData.Status", "the announcer speaks of the player's own weapons"),
        ("BranderAbilitySystem", "ApplyAbility.Progress", "every client plays every use, and only its own one reports what it did"),
        ("LandingCraftView", "DirectSpawnTag", "the room tells every client which craft are set down ashore"),
        ("LandingPointView", "OnLandingTask", "points are only shown to a player who can land on them"),
        ("ZoomPawnOrientationView", "Engine.MoveThrottle Rudder.CurrentRudderAngle", "only the player's own ship is zoomed"),
    ];

    /// <summary>They set such values too, but for copies as well, or copies have no use for them.</summary>
    static readonly (Type Type, string Reason)[] _PassedOver =
    [
        (typeof(KamikazeFlySystem), "it drives nothing but drones"),
        (typeof(KamikazeInitializationSystem), "it makes drones, on every client"),
        (typeof(LandingVehicleTrackMoveSystem), "it drives nothing but landing craft"),
        (typeof(StopEngineSystem), "it only takes the throttle off"),
        (typeof(SocketGroupExtension), "it only asks for a weapon, with the component that also tells which is chosen"),
    ];

    [Fact]
    public void Views_and_sounds_read_nothing_that_is_unknown_of_copies_without_a_reason()
    {
        Type[] types = [.. new[] { "Zeph.Sim", "Zeph.Battle" }.Select(Assembly.Load).SelectMany(assembly => assembly.GetTypes())];
        OwnersValues values = new(types.Where(Counts));
        (string Reader, string Reads)[] found =
        [
            .. from type in types.Where(ShowsOrPlays)
               let reads = string.Join(" ", values.ReadBy(type))
               where reads.Length > 0
               select (type.Name, reads),
        ];
        (string Reader, string Reads)[] known = [.. _Readers.Select(reader => (reader.Reader, reader.Reads))];

        Findings.AssertNone([.. found.Except(known)
            .Select(reader => $"{reader.Reader} reads {reader.Reads}, which only bots set or types that name {nameof(LocalTag)} or "
                + $"{nameof(LocalPlayerControlTag)} but no {nameof(RemoteTag)}, as if for own pawns alone. If one of them sets it for "
                + $"copies too, list that one in {nameof(_PassedOver)}. If not, give copies a value of their own from what the room and "
                + $"their client tell of them, or the reader its reason in {nameof(_Readers)}.")
            .Concat(known.Except(found).Select(reader => $"{reader.Reader} does not read {reader.Reads} any more: correct the list."))
            .Order(StringComparer.Ordinal)]);
    }

    /// <summary>What an entity is born with, every client knows; and the lessons have no other client.</summary>
    static bool Counts(Type type)
    {
        var author = OwnersValues.AuthorOf(type);
        return author.Namespace?.Split('.') is not ([_, "Tutorials", ..] or [_, "Lifecycle", "Spawning"])
            && _PassedOver.All(passed => passed.Type != author);
    }

    static bool ShowsOrPlays(Type type) => type.Namespace?.StartsWith("Zeph.Presentation", StringComparison.Ordinal) == true
        || type.GetFields(BindingFlags.NonPublic | BindingFlags.Instance)
            .Any(field => field.FieldType == typeof(AudioService) || field.FieldType == typeof(VisualEffectService));
}
