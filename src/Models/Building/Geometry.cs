namespace Zeph.Models.Building;

/// <summary>
/// One corner of a triangle. Rise runs from 0 to 1 up a railing; on plants it is the height above the root, round a belt it counts the
/// links, and on numerals it says which digits have the stroke.
/// </summary>
public readonly record struct Corner(Vector3 Position, Vector3 Normal, Finish Finish, float Rise = 0);

/// <summary>Finished triangles: those seen from any distance, small ones seen only from near by, and transparent railings.</summary>
public sealed record Geometry(Corner[] Corners, int[] Main, int[] Detail, int[] Railings, IReadOnlyList<TurningPart> TurningParts)
{
    public int TriangleCount => (Main.Length + Detail.Length + Railings.Length) / 3;
}

/// <summary>A radar, rotor, fan or propeller, built around its own pivot. Speeds are degrees a second; a rudder has none.</summary>
public sealed record TurningPart(string Name, Geometry Geometry, Vector3 Pivot, Vector3 Axis, float IdleSpeed, float FullSpeed);
