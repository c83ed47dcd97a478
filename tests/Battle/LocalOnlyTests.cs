using System.Reflection;
using System.Reflection.Emit;
using Quill.Rendering.Effects;
using Zeph.Audio;
using Zeph.Core;

namespace Zeph.Tests;

/// <summary>
/// Online, most pawns are copies: another client runs them, and this one only repeats what that one reports. A view or a sound that reads
/// data which only a pawn's own client sets shows nothing of the copies: ships idle at full speed, turrets turn without a sound. The
/// exceptions are listed here with their reasons.
/// </summary>
public sealed class LocalOnlyTests
{
    static readonly (string Reader, string Reads, string Reason)[] _Readers =
    [
        ("BattleMusicService", "ProjectileDangerAlertData", "the music follows the player's own danger"),
        ("BattleVoiceDirectorService", "WeaponGroupStatusData", "the announcer speaks of the player's own weapons"),
        ("HelicopterHungerView", "NetworkHelicopterLandingOutput", "it tells the other clients what its lift does"),
        ("LandingPointView", "OnLandingTask", "points are only shown to a player who can land on them"),
        ("ZoomPawnOrientationView", "Engine.MoveThrottle Rudder.CurrentRudderAngle", "only the player's own ship is zoomed"),
    ];

    readonly Dictionary<MethodBase, MemberInfo[]> _NamedIn = [];

    [Fact]
    public void Views_and_sounds_read_nothing_that_copies_lack_without_a_reason()
    {
        var types = new[] { "Zeph.Sim", "Zeph.Battle" }.Select(Assembly.Load).SelectMany(assembly => assembly.GetTypes())
            .ToLookup(TypeUse.Outermost);
        (string Reader, string Reads)[] found =
        [
            .. from parts in types
               where parts.Any(ShowsOrPlays)
               let reads = string.Join(" ", ReadBy(parts).Distinct().Order(StringComparer.Ordinal))
               where reads.Length > 0
               select (parts.Key.Name, reads),
        ];
        (string Reader, string Reads)[] known = [.. _Readers.Select(reader => (reader.Reader, reader.Reads))];

        Findings.AssertNone([.. found.Except(known)
            .Select(reader => $"{reader.Reader} reads {reader.Reads}, which is marked [LocalOnly]: give copies a value of their own from "
                + $"what the room and their client tell of them, or the reader its reason in {nameof(_Readers)}.")
            .Concat(known.Except(found).Select(reader => $"{reader.Reader} does not read {reader.Reads} any more: correct the list."))
            .Order(StringComparer.Ordinal)]);
    }

    static bool ShowsOrPlays(Type type) => type.Namespace?.StartsWith("Zeph.Presentation", StringComparison.Ordinal) == true
        || type.GetFields(BindingFlags.NonPublic | BindingFlags.Instance)
            .Any(field => field.FieldType == typeof(AudioService) || field.FieldType == typeof(VisualEffectService));

    /// <summary>The marked components and fields that the code names, directly or in functions that it calls.</summary>
    IEnumerable<string> ReadBy(IEnumerable<Type> types)
    {
        Queue<MethodBase> open = new(types.SelectMany(MethodCode.MethodsOf));
        HashSet<MethodBase> seen = [.. open];
        while (open.TryDequeue(out var method))
        {
            foreach (var member in NamedIn(method))
            {
                if (member is FieldInfo field && IsMarked(field))
                    yield return $"{field.DeclaringType!.Name}.{field.Name}";
                foreach (var component in ComponentsOf(member).Where(IsMarked))
                    yield return component.Name;
                if (member is MethodInfo called && IsOfGame(called) && seen.Add(called))
                    open.Enqueue(called);
            }
        }
    }

    /// <summary>Code that only sets a field does not read it.</summary>
    MemberInfo[] NamedIn(MethodBase method) => _NamedIn.TryGetValue(method, out var members)
        ? members
        : _NamedIn[method] = [.. MethodCode.Of(method).Where(instruction => instruction.Code != OpCodes.Stfld)
            .Select(instruction => instruction.Operand).OfType<MemberInfo>()];

    /// <summary>Finds components in type arguments, such as that of <c>World.Has</c>.</summary>
    static Type[] ComponentsOf(MemberInfo member) =>
        member is MethodInfo { IsGenericMethod: true } method ? method.GetGenericArguments() : [];

    static bool IsMarked(MemberInfo member) => member.IsDefined(typeof(LocalOnlyAttribute), inherit: false);

    static bool IsOfGame(MethodInfo method) => method.DeclaringType?.Assembly.GetName().Name is "Zeph.Sim" or "Zeph.Battle";
}
