namespace Zeph.Physics;

/// <summary>The part of a submarine's view that names the sounds of going under and of coming up.</summary>
public interface IDiveSounds
{
    string DiveSFXName { get; }
    string RiseSFXName { get; }
}
