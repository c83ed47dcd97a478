namespace Zeph.Items;

/// <summary>Where a proximity fuse works.</summary>
[Flags]
public enum RadiusDetectionHitType : byte
{
    None = 0,
    UnderWater = 2,
    OverWater = 4,
}
