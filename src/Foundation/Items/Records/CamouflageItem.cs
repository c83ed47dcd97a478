using Zeph.Models;

namespace Zeph.Items.Records;

/// <summary>A paint for a ship and all that it carries.</summary>
[ContentKind("Camouflage")]
public sealed class CamouflageItem : Item
{
    /// <summary>Of the hull.</summary>
    public required CamouflagePaint Paint { get; init; }

    /// <summary>Without one the weapons are painted like the hull.</summary>
    public CamouflagePaint? WeaponPaint { get; init; }

    /// <summary>Of aircraft and landing craft. Without one they keep their own look.</summary>
    public CamouflagePaint? PawnPaint { get; init; }

    /// <summary>The path of the template of an ornament for the ship.</summary>
    public string? CustomCamouflageObj { get; init; }
}
