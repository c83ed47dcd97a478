namespace Zeph.Bundles;

/// <summary>The moments at which bundles are let go.</summary>
public enum UnloadType { OnSpawnEnd }
