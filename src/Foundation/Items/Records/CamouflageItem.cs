using Zeph.Models;

namespace Zeph.Items.Records;

/// <summary>A paint for a ship and everything mounted on her.</summary>
[ContentKind("Camouflage")]
public sealed class CamouflageItem : Item
{
    /// <summary>The paint of the hull.</summary>
    public required CamouflagePaint Paint { get; init; }

    /// <summary>Without one the weapons are painted like the hull.</summary>
    public CamouflagePaint? WeaponPaint { get; init; }

    /// <summary>The paint of aircraft and landing craft. Without it they keep their own look.</summary>
    public CamouflagePaint? PawnPaint { get; init; }

    /// <summary>The path of the template of an ornament for the ship.</summary>
    public string? CustomCamouflageObj { get; init; }
}
