/*
 * Builds a graph of the uses between areas by reflection over one assembly, and fails on a circle
 * that _Circles does not excuse. The test takes the named arrows out of the graph and searches the
 * rest for the shortest circle. Then it checks the named arrows against that same reduced graph,
 * so that the list keeps no entry that has lost its need.
 */
using System.Reflection;

namespace Zeph.Tests;

/// <summary>
/// An area is the first folder below a project. Areas that use each other in a circle can only be read and changed together, so each use
/// that closes a circle is listed here with its reason.
/// </summary>
public sealed class AreaTests
{
    /// <summary>
    /// Uses holds area names parted by single spaces, and each name becomes one arrow: ("UI",
    /// "Online Rendering") excuses UI -&gt; Online and UI -&gt; Rendering, but not the ways back.
    /// The keys are also the projects that the theory runs over.
    /// </summary>
    static readonly Dictionary<string, (string Area, string Uses, string Reason)[]> _Circles = new()
    {
        ["Foundation"] =
        [
            ("Localization", "UI", "the words for a broken file of texts cannot stand in one"),
            ("Signals", "Contexts Online Rendering Settings UI", "a signal carries what its feature tells"),
            ("UI", "Online Rendering", "the loading screen names the player, and pictures of items are rendered"),
        ],
        ["Sim"] =
        [
            ("Abilities", "Prefabs Stats", "a kind of ability has its templates beside it, and flooding weakens the engine"),
            ("Air", "Bots Lifecycle Net Physics Weapons", "an aircraft is an armed pawn, which flies on by itself after a landing"),
            ("Detection", "Abilities Lifecycle Weapons", "death and smoke end what a sight sees"),
            ("Lifecycle", "Abilities Bots Weapons", "a pawn is built with all that it carries, and dies with it"),
            ("Net", "Abilities Lifecycle Weapons", "what the room says is done to the pawns"),
            ("Physics", "Detection EcsView Lifecycle Weapons", "a ship's body is built with her marks, and a wreck does not steer"),
            ("Projectiles", "Abilities Detection Lifecycle Net Weapons", "a hit harms, burns and is reported; missiles follow the aim"),
            ("Weapons", "Audio Bots", "a launch is announced, and needs a pilot"),
        ],
        ["Battle"] =
        [
            ("Hud", "Match Presentation", "it shows the result, and the zoomed ship is part of her view"),
        ],
    };

    public static TheoryData<string> Projects => [.. _Circles.Keys];

    [Theory, MemberData(nameof(Projects))]
    public void Areas_have_no_circular_uses_without_a_reason(string project)
    {
        var uses = UsesIn(Assembly.Load($"Zeph.{project}"));
        (string From, string To)[] named =
            [.. _Circles[project].SelectMany(circle => circle.Uses.Split(' ').Select(to => (circle.Area, to)))];
        // A lookup gives an empty sequence for an area without arrows, so the search needs no
        // check for missing keys.
        var others = uses.Keys.Where(arrow => !named.Contains(arrow)).ToLookup(arrow => arrow.From, arrow => arrow.To);

        // A circle is a way from an area back to itself. OfType drops the nulls of areas that lie
        // on none.
        var circles = others.Select(area => WayBetween(area.Key, area.Key, others)).OfType<List<string>>();
        // MinBy gives null for an empty sequence of lists, so the pattern fails when no circle is
        // left.
        if (circles.MinBy(circle => circle.Count) is { } shortest)
        {
            // Zipping the way with itself one step on gives its arrows: A, B, A becomes A -> B and
            // B -> A.
            var arrows = shortest.Zip(shortest.Skip(1)).Select(arrow => $"  {arrow.First} -> {arrow.Second}: {Tell(uses[arrow])}");
            Assert.Fail($"The areas of {project} use each other in a new circle. Move a type to the area that it serves, or name one arrow "
                + $"above with its reason.\n{string.Join("\n", arrows)}");
        }

        // An arrow stays listed only if the use exists and the unnamed arrows lead back from its
        // target to its start. A way back that needs another named arrow does not count.
        Findings.AssertNone([.. named
            .Where(arrow => !uses.ContainsKey(arrow) || WayBetween(arrow.To, arrow.From, others) is null)
            .Select(arrow => $"{arrow.From} -> {arrow.To} closes no circle in {project} any more: take it off the list.")]);
    }

    static string Tell(SortedSet<string> uses) => uses.First() + (uses.Count > 1 ? $", and {uses.Count - 1} more" : "");

    /// <summary>Every use between two areas, with the types that make it.</summary>
    static Dictionary<(string From, string To), SortedSet<string>> UsesIn(Assembly assembly)
    {
        Dictionary<(string, string), SortedSet<string>> uses = [];
        foreach (var type in assembly.GetTypes())
        {
            foreach (var used in TypeUse.Of(type).Where(used => used.Assembly == assembly).Distinct())
            {
                if (AreaOf(type) is not { } from || AreaOf(used) is not { } to || from == to)
                    continue;
                if (!uses.TryGetValue((from, to), out var types))
                {
                    types = new(StringComparer.Ordinal);
                    uses.Add((from, to), types);
                }

                // Nested types are told under their outermost type, and the set swallows the
                // repeats.
                types.Add($"{Outermost(type).Name} uses {Outermost(used).Name}");
            }
        }

        return uses;
    }

    /// <summary>The shortest path, including both ends; null if there is none.</summary>
    static List<string>? WayBetween(string from, string to, ILookup<string, string> arrows)
    {
        Queue<List<string>> ways = new([[from]]);
        // The start is not marked as seen, so that a search from an area to itself can arrive
        // there.
        HashSet<string> seen = [];
        while (ways.TryDequeue(out var way))
        {
            // Ways leave the queue in order of length, so the first to arrive is a shortest one.
            // Seen areas are not entered twice, which ends the search in graphs with circles.
            foreach (string next in arrows[way[^1]].Where(seen.Add))
            {
                if (next == to)
                    return [.. way, next];
                ways.Enqueue([.. way, next]);
            }
        }

        return null;
    }

    /// <summary>Namespaces follow the folders below one of the roots. Null for types that the compiler adds.</summary>
    static string? AreaOf(Type type) => type.Namespace?.Split('.') switch
    {
        ["VantorDI"] => "Hosting",
        ["Zeph" or "Quill" or "TamberLib", var area, ..] => area,
        _ => null,
    };

    static Type Outermost(Type type) => type.DeclaringType is { } outer ? Outermost(outer) : type;
}
