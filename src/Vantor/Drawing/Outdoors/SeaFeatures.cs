using System.Runtime.InteropServices;

namespace Vantor.Drawing.Outdoors;

/// <summary>
/// The picture that tells the sea where foam, milky water, wake waves and shallows are. It shows the level y = 0 through the
/// camera's own lens, a little widened, so it is as fine as the screen at every distance and zoom.
/// </summary>
sealed class SeaFeatures
{
    const float Widening = 1.25f, MinHeight = 0.8f;
    const int MaxSplashes = 256;
    const float SplashSeconds = 5;

    static readonly ShaderId _HullShade = "_HullShade";

    readonly List<(Vector2 Place, float Radius, double Began)> _Splashes = [];
    readonly List<Vector4> _SplashInstances = [];
    readonly WakeMesh _Wakes = new();

    Material WakeMaterial => field ??= new Material("Outdoors/Wake");
    Material SplashMaterial => field ??= new Material("Outdoors/Splash");
    Material ShallowsMaterial => field ??= new Material("Outdoors/Shallows");

    public void AddSplash(Vector3 position, float radius, double now)
    {
        if (_Splashes.Count == MaxSplashes)
            _Splashes.RemoveAt(0);
        if (radius > 0)
            _Splashes.Add((position.XZ(), radius, now));
    }

    public (Texture Picture, Matrix4x4 Projector) Draw(CommandList commands, CameraView view)
    {
        // Seen from the water level itself, the picture would be empty.
        float height = view.IsUnderWater ? Math.Min(view.Position.Y, -MinHeight) : Math.Max(view.Position.Y, MinHeight);
        var projector = Matrix4x4.CreateTranslation(0, view.Position.Y - height, 0) * view.ViewProjection
            * Matrix4x4.CreateScale(1 / Widening, 1 / Widening, 1);

        // Perspective crowds the rows, so the picture has more of them than of columns.
        var picture = view.Targets.Get("Sea features", view.Width / 3, view.Height * 2 / 3, TextureFormat.RgbaHalf);
        commands.SetTarget(picture);
        commands.Clear(Color.Clear);
        commands.Globals.Set("_ViewProjection", projector);

        var frustum = new Frustum(projector);
        _Wakes.Clear();
        foreach (var feature in Graphics.Current.SeaFeatures)
        {
            if (!view.Shows(feature.Object) || !frustum.Touches(feature.Reach))
                continue;
            if (feature is Wake wake)
                wake.AddTo(_Wakes);
            else if (feature is Shallows shallows)
                shallows.Draw(commands, ShallowsMaterial);
        }

        WakeMaterial.Set(_HullShade, view.Quality.FineSea ? 0f : 1f);
        _Wakes.Draw(commands, WakeMaterial);
        DrawSplashes(commands);
        commands.Globals.Set("_ViewProjection", view.ViewProjection);
        return (picture.Texture, projector);
    }

    void DrawSplashes(CommandList commands)
    {
        _SplashInstances.Clear();
        for (int i = _Splashes.Count - 1; i >= 0; i--)
        {
            var (place, radius, began) = _Splashes[i];
            float life = (float)(Clock.Current.GameTime - began) / SplashSeconds;
            if (life < 1)
                _SplashInstances.Add(new Vector4(place, radius, life));
            else
                _Splashes.RemoveAt(i);
        }

        commands.DrawInstanced<Vector4>(Meshes.Plane, SplashMaterial, CollectionsMarshal.AsSpan(_SplashInstances));
    }
}
