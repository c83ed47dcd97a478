/*
 * Registers a text page and a drawing callback when the battle loads, unless the session has a
 * server. Both go through Bots, which pairs each agent's tree with the unit on its blackboard.
 * Write lists the running branches as text, and Draw adds lines for the navigation boundaries, the
 * targets and the paths.
 */
using Quill.Services;
using Quill.Toolbox;
using Vantor.Behaviour;
using Vantor.Drawing;
using Zeph.Bots.Tasks;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Online;

namespace Zeph.Bots;

/// <summary>Shows developers what the bots are doing: the running branches on a page of the overlay, their paths on the water.</summary>
/// <remarks>Off against other players, where it would be cheating.</remarks>
public sealed class BotOverlay : ILoadableService, IUnloadableService
{
    public const string Title = "Bots";

    /// <summary>Metres above the water, clear of the waves.</summary>
    const float LineHeight = 0.6f;

    const float CornerRadius = 2;

    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly AIService _AIService = null!;
    [Dependency] readonly World _World = null!;
    [Dependency] readonly CustomNavmeshBake? _Navigation;
    [Dependency] readonly OnlineSession _Session = null!;

    static DebugLines Lines => App.Current.Graphics.DebugLines;

    /// <summary>
    /// Evaluated anew on each use, so it follows agents as they come and go. Units without a
    /// WorldMatrix drop out, among them the null entity of a tree that has no controlled unit,
    /// because Draw needs a position.
    /// </summary>
    IEnumerable<(Tree Tree, Entity Unit)> Bots => _AIService.Agents
        .Select(agent => agent.Tree).OfType<Tree>()
        .Select(tree => (Tree: tree, Unit: EntityOf(tree, BlackboardConstants.ControlledEntity)))
        .Where(bot => _World.Has<WorldMatrix>(bot.Unit));

    public void Load()
    {
        if (_Session.Server is not null)
            return;
        App.Current.Interface.Overlay.AddPage(Title, Write);
        _VantorEventProvider.OnGizmos += Draw;
    }

    public void Unload()
    {
        App.Current.Interface.Overlay.RemovePage(Title);
        _VantorEventProvider.OnGizmos -= Draw;
    }

    /// <summary>Each running leaf after the labels of the branches that lead to it, as in "helm › circle › VesselMoveTo".</summary>
    public static IEnumerable<string> RunningBranches(Node node) => node switch
    {
        { IsRunning: false } => [],
        { Children: [] } => [node.Info],
        _ => node.Children.SelectMany(RunningBranches).Select(branch => node.Label is null ? branch : $"{node.Label} › {branch}"),
    };

    /// <summary>
    /// A variable that is missing or of another type gives the null entity, which callers then
    /// filter out through their component lookups.
    /// </summary>
    static Entity EntityOf(Tree tree, string variable) =>
        tree.Blackboard.Find(variable) is Variable<EntityAIData> known ? known.Value.Entity : Entity.Null;

    void Write(OverlayPage page)
    {
        foreach (var (tree, unit) in Bots)
        {
            page.Heading($"{NameOf(unit)}, team {_World.Get<TeamData>(unit).TeamID}", NameOf(EntityOf(tree, BlackboardConstants.Target)));
            foreach (string branch in RunningBranches(tree.Root))
                page.Line(branch, depth: 1);
        }
    }

    /// <summary>
    /// Takes what follows the last underscore, so "a_b_c" becomes "c"; an id without one is kept
    /// whole. A unit without an item, such as a missing target, gives an empty name.
    /// </summary>
    string NameOf(Entity unit) => _World.TryGet(unit, out ItemIdData item) ? item.ItemId.Split('_')[^1] : "";

    void Draw()
    {
        // The first point is appended again to close the outline: corners A, B, C are drawn as
        // A-B, B-C and C-A.
        foreach (var boundary in _Navigation?.Mesh?.Boundaries ?? [])
            DrawThrough(boundary.Append(boundary[0]).Select(point => point.AtHeight(0)), Palette.TextMid);

        foreach (var (tree, unit) in Bots)
        {
            var position = _World.PositionOf(unit);
            if (_World.TryGet(EntityOf(tree, BlackboardConstants.Target), out WorldMatrix target))
                DrawThrough([position, target.Position], Palette.Bad);
            // The pattern also demands at least one point in the path, since the circle marks its
            // last one.
            if (tree.Nodes.OfType<VesselMoveTo>().FirstOrDefault(task => task.IsRunning) is not { Path: [.., var end] path })
                continue;
            // Starts the line at the unit itself, so even a path of one point is visible.
            DrawThrough(path.Prepend(position), Palette.Signal);
            Lines.Circle(end.WithY(LineHeight), CornerRadius, Palette.Signal);
        }
    }

    static void DrawThrough(IEnumerable<Vector3> points, Color color)
    {
        // Pairs each point with its successor, so three points give two lines, and a single point
        // or none gives nothing.
        foreach (var (from, to) in points.Zip(points.Skip(1)))
            Lines.Line(from.WithY(LineHeight), to.WithY(LineHeight), color);
    }
}
