namespace Vantor.Drawing;

/// <summary>Looks along its object's forward axis and draws what it sees into the window or into a target.</summary>
public sealed class Camera : Component
{
    public Camera() => View = new CameraView(this);

    /// <summary>The first enabled camera that draws into the window.</summary>
    public static Camera? Main => Graphics.Current.MainCamera;

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView { get; set; } = 50;

    /// <summary>Half the height, in metres, that the lens shows at a distance of one.</summary>
    public float HalfView => MathF.Tan(FieldOfView / 2 * Maths.ToRadians);

    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 7000;

    /// <summary>One bit for each layer of scene objects that it shows.</summary>
    public uint Layers { get; set; } = uint.MaxValue;
    public RenderTarget? Target { get; set; }

    /// <summary>A plain, linear colour in place of the sky. Its opacity reaches the target.</summary>
    public Color? Background { get; set; }
    public bool Shadows { get; set; } = true;

    /// <summary>Smoke within this many metres is thinned, most of all near the line of sight.</summary>
    public float ClearSight { get; set; }

    /// <summary>No effect shows within this many metres: neither smoke nor flames nor spray.</summary>
    public float EffectsBeyond { get; set; }

    /// <summary>Off, the picture keeps exposure and colour grade but loses bloom, blur, vignette and the like.</summary>
    public bool PostProcessing { get; set; } = true;

    /// <summary>Passes for this camera alone.</summary>
    public List<DrawPass> Passes { get; } = [];

    public float Aspect
    {
        get
        {
            var (width, height) = Target is { } target ? (target.Width, target.Height) : App.Graphics.ScreenSize;
            return (float)Math.Max(1, width) / Math.Max(1, height);
        }
    }

    /// <summary>From the world to x right, y up, z ahead. The object's scale does not count.</summary>
    public Matrix4x4 ViewMatrix =>
        Matrix4x4.CreateTranslation(-Transform.Position) * Matrix4x4.CreateFromQuaternion(Transform.Rotation.Inverse());

    /// <summary>GL looks along -z, we look along +z: this is the only place that mirrors our left-handed space for the screen.</summary>
    public Matrix4x4 ProjectionMatrix
    {
        get
        {
            float zoom = 1 / HalfView, range = Far - Near;
            return new Matrix4x4 { M11 = zoom / Aspect, M22 = zoom, M33 = (Far + Near) / range, M34 = 1, M43 = -2 * Far * Near / range };
        }
    }

    internal CameraView View { get; }

    /// <summary>
    /// Where a point shows: x and y from 0 at the bottom left to 1, z in metres ahead. A point behind the camera has a
    /// negative z and comes out mirrored.
    /// </summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var local = Transform.Rotation.Inverse().Rotate(point - Transform.Position);
        float height = 2 * local.Z * HalfView;
        return height == 0
            ? new Vector3(0.5f, 0.5f, local.Z)
            : new Vector3(0.5f + local.X / (height * Aspect), 0.5f + local.Y / height, local.Z);
    }

    /// <summary>The reverse of <see cref="WorldToViewport"/>.</summary>
    public Vector3 ViewportToWorld(Vector3 point)
    {
        float height = 2 * point.Z * HalfView;
        var local = new Vector3((point.X - 0.5f) * height * Aspect, (point.Y - 0.5f) * height, point.Z);
        return Transform.Position + Transform.Rotation.Rotate(local);
    }

    /// <summary>The ray from the near plane through a point of the picture.</summary>
    public Ray ViewportRay(Vector2 point)
    {
        var origin = ViewportToWorld(new Vector3(point, Near));
        return new Ray(origin, Vector3.Normalize(ViewportToWorld(new Vector3(point, Near + 100)) - origin));
    }

    /// <summary>Fills in the near plane's corners: bottom left, top left, top right, bottom right.</summary>
    public void GetNearCorners(Span<Vector3> corners)
    {
        for (int i = 0; i < 4; i++)
            corners[i] = ViewportToWorld(new Vector3(i / 2, i is 1 or 2 ? 1 : 0, Near));
    }

    /// <summary>Draws one picture into the target now, whether or not the camera is enabled.</summary>
    public void DrawNow()
    {
        if (Target is not null)
            App.Graphics.DrawNow(this);
    }

    protected override void OnEnabled() => App.Graphics.Cameras.Add(this);
    protected override void OnDisabled() => App.Graphics.Cameras.Remove(this);
    protected override void OnDestroyed() => View.Targets.Clear();
}
