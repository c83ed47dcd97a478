using Zeph.Net.Pawns;

namespace Zeph.Match;

/// <summary>Tells the interface which entity the camera follows.</summary>
public sealed class CameraTargetProvider
{
    [Dependency] readonly CameraTargetTagProvider _CameraTargetTagProvider = null!;

    public bool TryGetCameraTargetEntity(out Entity entity) => _CameraTargetTagProvider.TryGetCameraTargetEntity(out entity);
}
