namespace Quill.Rendering.Previews;

/// <summary>A camera and a light that just hold a thing, and the size of the picture that it fills.</summary>
/// <param name="ToShadowMap">From the world to the key light's view, -1 to 1 on each axis.</param>
/// <param name="Radius">Of a ball around the thing.</param>
public sealed record PreviewFraming(
    int Width, int Height, Vector3 CameraPosition, Matrix4x4 ViewProjection, Vector3 TowardsLight, Matrix4x4 ToShadowMap, float Radius)
{
    public static PreviewFraming Around(List<Vector3> corners, PreviewRenderSetup setup, PreviewConfig config)
    {
        var cameraArm = setup.CameraArm;
        var centre = (corners.Aggregate(Vector3.Min) + corners.Aggregate(Vector3.Max)) / 2;
        float radius = corners.Max(corner => Vector3.Distance(corner, centre));
        float distance = radius / MathF.Sin(float.DegreesToRadians(config.FieldOfView / 2));
        var camera = centre - cameraArm.Forward() * distance;
        var view = Matrix4x4.CreateTranslation(-camera) * Matrix4x4.CreateFromQuaternion(cameraArm.Inverse());

        // The outline as the camera sees it, one metre ahead.
        var framed = setup.CloseUp is null ? corners : corners.FindAll(setup.CloseUp);
        var seen = framed.Select(corner => Vector3.Transform(corner, view)).Select(point => point.AsVector2() / point.Z).ToList();
        Vector2 low = seen.Aggregate(Vector2.Min), high = seen.Aggregate(Vector2.Max);
        var margins = new Vector2(2 * (config.OutlineReach + 1));
        var room = (new Vector2(config.TextureWidth, config.TextureHeight) * setup.Magnification - margins) / (high - low);
        float pixelsPerMetre = Math.Min(room.X, room.Y);
        var size = Vector2.Round((high - low) * pixelsPerMetre + margins);

        var zoom = 2 * pixelsPerMetre * Vector2.One / size;
        var shift = -zoom * (low + high) / 2;
        float near = distance - 1.1f * radius, far = distance + 1.1f * radius;
        var projection = new Matrix4x4
        {
            M11 = zoom.X, M22 = zoom.Y, M31 = shift.X, M32 = shift.Y,
            M33 = (far + near) / (far - near), M34 = 1, M43 = -2 * far * near / (far - near),
        };

        var towardsLight = cameraArm.Rotate(Vector3.Normalize(config.TowardsKeyLight));
        var toShadowMap = Matrix4x4.CreateLookToLeftHanded(centre, -towardsLight, Vector3.UnitY) * Matrix4x4.CreateScale(0.95f / radius);
        return new PreviewFraming((int)size.X, (int)size.Y, camera, view * projection, towardsLight, toShadowMap, radius);
    }
}
