namespace Zeph.Pass.Track;

/// <summary>The places of the levels along the track, and how far points fill the line from the first level to the last.</summary>
public sealed class TrackGeometry
{
    public const float RewardWidth = 182, RewardWidthShip = 370, ItemSpacing = 6;

    readonly List<(int RequiredXP, float Centre)> _Stops = [];

    /// <param name="levels">In the order of the track.</param>
    public TrackGeometry(IEnumerable<(int RequiredXP, float Width)> levels)
    {
        foreach (var (requiredXP, width) in levels)
        {
            _Stops.Add((requiredXP, Width + width / 2));
            Width += width;
        }
    }

    public float Width { get; }

    public static float CardWidth(bool isShip) => isShip ? RewardWidthShip : RewardWidth;

    public static float LevelWidth(IEnumerable<bool> rewardsAreShips) =>
        rewardsAreShips.Sum(isShip => CardWidth(isShip) + ItemSpacing) + ItemSpacing;

    /// <summary>The distance from the left end of the track.</summary>
    public float CentreOf(int index) => _Stops[index].Centre;

    /// <summary>The share of the line at which a level stands.</summary>
    public float PositionOf(int index) => Maths.InverseLerp(_Stops[0].Centre, _Stops[^1].Centre, CentreOf(index));

    /// <summary>The share of the line that these points fill.</summary>
    public float GetSliderValue(int experience)
    {
        int next = _Stops.FindIndex(stop => experience < stop.RequiredXP);
        if (next <= 0)
            return next < 0 ? 1 : 0;
        float share = Maths.InverseLerp(_Stops[next - 1].RequiredXP, _Stops[next].RequiredXP, experience);
        return float.Lerp(PositionOf(next - 1), PositionOf(next), share);
    }
}
