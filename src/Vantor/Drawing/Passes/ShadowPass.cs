/*
 * Renders the sun's shadow casters into one depth texture twice as wide as high, the near map on
 * the left and the far one on the right. Draw decides whether there are shadows at all, then calls
 * DrawMap once per half and publishes the matrices, texel sizes and texture for the shaders.
 */
namespace Vantor.Drawing.Passes;

/// <summary>Draws what the sun sees into two maps side by side: a fine one ahead of the camera, and a coarse one around it.</summary>
sealed class ShadowPass(Graphics graphics)
{
    const float NearRadius = 28, FarRadius = 210, Reach = 500;

    public void Draw(CommandList commands, CameraView view)
    {
        int size = view.Quality.ShadowSize;
        var sun = graphics.Lights.LastOrDefault();
        bool isOn = size > 0 && view.Camera.Shadows && sun is { CastsShadows: true };
        // Set in both cases, so that shaders do not go on sampling a map that is no longer drawn.
        commands.SetKeyword("SHADOWS", isOn);
        if (!isOn)
            return;

        var map = view.Targets.Get("Shadows", 2 * size, size, TextureFormat.Depth, filter: TextureFilter.Compare);
        commands.SetTarget(map);
        commands.Clear();
        commands.Globals.Set("_ShadowNear", DrawMap(commands, view, sun!, NearRadius, side: 0));
        commands.Globals.Set("_ShadowFar", DrawMap(commands, view, sun!, FarRadius, side: 1));
        commands.Globals.Set("_ShadowTexel", new Vector3(2 * NearRadius, 2 * FarRadius, 1) / size);
        commands.Globals.Set("_ShadowMap", map.Texture);
    }

    static Matrix4x4 DrawMap(CommandList commands, CameraView view, Light sun, float radius, int side)
    {
        int size = commands.Height;
        var toSunSpace = Matrix4x4.CreateFromQuaternion(sun.Transform.Rotation.Inverse());
        // The centre lies 0.85 radii ahead, 23.8 for the near map, which leaves the camera just
        // inside. Above water it is kept from sinking below y = 0.
        var ahead = view.Position + view.Forward * radius * 0.85f;
        var center = Vector3.Transform(view.IsUnderWater ? ahead : ahead.WithY(Math.Max(ahead.Y, 0)), toSunSpace);

        // The map moves by whole texels; otherwise the edges of shadows would crawl.
        float texel = 2 * radius / size;
        center = Vector3.Round(center / texel) * texel;
        var toMap = toSunSpace * Matrix4x4.CreateTranslation(-center) * Matrix4x4.CreateScale(1 / radius, 1 / radius, 1 / Reach);

        // Squeezes x from -1..1 into -1..0 for side 0 and 0..1 for side 1; the scissor stops
        // casters from spilling into the other half. Culling and the returned matrix use the
        // unsqueezed map.
        var toHalf = Matrix4x4.CreateScale(0.5f, 1, 1) * Matrix4x4.CreateTranslation(side - 0.5f, 0, 0);
        var casters = RendererFilter.Opaques(ShaderPass.Shadow) with { Coarse = side == 1, SmallestPixels = side == 1 ? 40 : 8 };
        commands.Scissor(side * size, 0, size, size);
        view.DrawRenderers(commands, casters, toMap * toHalf, new Frustum(toMap));
        return toMap;
    }
}
