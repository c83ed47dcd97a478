/*
 * Answers who owns a node, which nodes a team can reach, and whether a point of interest is in
 * place or can be placed. The extension methods only read the records they are given.
 * DeployedPointsOfInterest keeps a list that only grows, and its lookups filter by team and id but
 * not by time, so a caller that cares about expiry must also ask IsDeployed.
 */
namespace TamberLib.Remote.GlobalConflict;

/// <summary>The rules of nodes and points of interest. Without a time, they use the clock's.</summary>
[UnusedByGame]
public static class GlobalConflictExtensions
{
    /// <summary>
    /// Throws if no node has the id, so every id in LinkedNodes must exist on the map. If two nodes
    /// share an id, the first one wins.
    /// </summary>
    public static NodeState GetNode(this GlobalConflictState conflict, int id) => conflict.Map!.Nodes.First(node => node.Id == id);

    /// <summary>
    /// A base belongs to its team through BaseForTeam, even when Owner is not set.
    /// </summary>
    public static bool OwnedByTeam(this NodeState node, string? team) =>
        (node.NodeStatus == NodeStatus.Base && node.BaseForTeam == team) || node.Owner == team;

    /// <summary>Contains a node once for each neighbour that the team owns.</summary>
    public static IEnumerable<NodeState> GetReachableNodes(this GlobalConflictState conflict, string team, bool includeOwned = false) =>
        conflict.Map!.Nodes.Where(node => node.OwnedByTeam(team))
            .SelectMany(node => node.LinkedNodes ?? [])
            .Select(conflict.GetNode)
            .Where(node => node.NodeStatus != NodeStatus.Base && (includeOwned || node.Owner != team));

    public static bool IsGeneralPoi(this PointOfInterest poi) => poi.GeneralLevel > 0;

    /// <summary>
    /// A point without an owner team suits everyone, even a null player.
    /// </summary>
    public static bool IsTeamValid(this PointOfInterest poi, PlayerState? player) =>
        string.IsNullOrEmpty(poi.OwnerTeam) || poi.OwnerTeam == player?.TeamId;

    /// <summary>
    /// A null player has no level to compare, so a general's point is refused to it, while an
    /// ordinary point is allowed.
    /// </summary>
    public static bool IsGeneralValid(this PointOfInterest poi, PlayerState? player) =>
        !poi.IsGeneralPoi() || poi.GeneralLevel == player?.GeneralLevel;

    /// <param name="onNode">0 for anywhere.</param>
    public static bool IsDeployed(this PointOfInterest poi, DateTime? time = null, int onNode = 0) =>
        poi.NodeId > 0 && poi.NextDeploy > (time ?? Clock.ThreadUtcNow) && (onNode == 0 || onNode == poi.NodeId);

    /// <summary>
    /// The time test is the exact opposite of the one in IsDeployed: if NextDeploy is 12:00, the
    /// point still counts as deployed at 11:59, and at 12:00 sharp it can be placed again.
    /// </summary>
    public static bool IsDeployable(this PointOfInterest poi, PlayerState? player = null, DateTime? time = null) =>
        !poi.Auto && poi.IsGeneralValid(player) && poi.IsTeamValid(player) && poi.NextDeploy <= (time ?? Clock.ThreadUtcNow);
}

/// <summary>The points that are deployed on the map, for any thread.</summary>
[UnusedByGame]
public sealed class DeployedPointsOfInterest
{
    readonly List<PointOfInterest> _Points = [];
    readonly Lock _InUse = new();

    public int Count => _Points.Count;

    public void AddDeployed(PointOfInterest? poi, bool skipExpired)
    {
        if (poi is null || (skipExpired && poi.NextDeploy < Clock.ThreadUtcNow))
            return;
        // The lock keeps an addition from changing the list while GetTeamPois searches it on
        // another thread.
        lock (_InUse)
            _Points.Add(poi);
    }

    /// <summary>
    /// Returns the match that was added first, or null if the team has none.
    /// </summary>
    public PointOfInterest? GetTeamPoi(string poiId, string team) => GetTeamPois(team).Find(poi => poi.Id == poiId);

    public bool HasTeamPoi(string poiId, string team) => GetTeamPoi(poiId, team) is not null;

    public List<PointOfInterest> GetTeamPois(string team)
    {
        // FindAll builds a new list, so the caller can go through it after the lock is released.
        // The points in it are the same objects, not copies.
        lock (_InUse)
            return _Points.FindAll(poi => poi.OwnerTeam == team);
    }
}
