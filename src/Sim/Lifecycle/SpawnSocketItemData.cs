namespace Zeph.Lifecycle;

/// <summary>Where a pawn's sockets are and how their items are shown; each list is indexed by socket id.</summary>
public struct SpawnSocketItemData : IComponent
{
    public Vector3[] SocketPositions;
    public Quaternion[] SocketRotations;

    /// <summary>Degrees; -1 keeps the weapon's own range.</summary>
    public float[] SocketRotationRanges;

    public float[] SocketViewScales;
    public float[] SocketCameraViewAngleX;
    public float[] SocketCameraViewAngleY;
    public Bool3[] SocketViewInvertAxis;

    /// <summary>-1 for no limit.</summary>
    public int[] SocketViewMaxCount;

    public bool[] ShowDeckState;
}
