using System.Runtime.InteropServices;

namespace Vantor.Drawing;

/// <summary>Which renderers a pass draws, and how.</summary>
/// <param name="Pass">The name of the shader pass; materials without it are left out.</param>
public readonly record struct RendererFilter(string Pass, int FirstQueue, int LastQueue)
{
    public static RendererFilter Opaques(string pass = ShaderPass.Forward) => new(pass, 0, RenderQueue.FirstTransparent - 1);

    /// <summary>Things that cover fewer pixels of the camera's picture than this are left out.</summary>
    public float SmallestPixels { get; init; } = 1;

    /// <summary>Asks for far meshes at any distance.</summary>
    public bool Coarse { get; init; }
}

/// <summary>One camera's frame, as its passes see it.</summary>
public sealed class CameraView
{
    /// <summary>
    /// Half the view of the 50-degree lens for which <see cref="Quality.DetailDistance"/> is given; a longer lens brings things nearer.
    /// </summary>
    const float UsualHalfView = 0.47f;

    static readonly ShaderId _ViewProjection = "_ViewProjection";

    readonly List<(Renderer Renderer, Bounds Bounds, float Distance)> _Candidates = [];
    readonly List<Item> _Items = [];

    internal CameraView(Camera camera) => Camera = camera;

    public Camera Camera { get; }
    public Quality Quality { get; private set; } = Quality.Of(0);
    public Vector3 Position { get; private set; }
    public Vector3 Forward { get; private set; }
    public Matrix4x4 ViewProjection { get; private set; }
    public Frustum Frustum { get; private set; }

    /// <summary>The part of the frustum on the camera's side of the sea, whose surface covers the rest. Set by the sea.</summary>
    public Frustum OpenFrustum { get; internal set; }

    /// <summary>The size of the world's picture, which need not be the window's.</summary>
    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Radians that one pixel covers.</summary>
    public float PixelAngle { get; private set; }

    /// <summary>The picture so far; from <see cref="PassEvent.Output"/> on the camera's own target, where null is the window.</summary>
    public RenderTarget? Target { get; internal set; }

    /// <summary>For pictures that passes keep with this camera.</summary>
    public RenderTargetPool Targets { get; } = new();

    /// <summary>Set by the sea at the start of the frame.</summary>
    public bool IsUnderWater { get; internal set; }

    /// <summary>All volumes blended; passes before <see cref="PassEvent.Film"/> may still change it.</summary>
    public PostSettings Post;

    /// <summary>The picture with the world's depth.</summary>
    internal RenderTarget Scene => Targets.Get("Scene", Width, Height, TextureFormat.RgbaHalf, withDepth: true);
    internal Matrix4x4 LastViewProjection { get; private set; }

    public bool Shows(SceneObject sceneObject) => (Camera.Layers & 1u << sceneObject.Layer) != 0;

    /// <summary>Runs the picture through a material that reads "_Source".</summary>
    public void Filter(CommandList commands, Material? material)
    {
        if (material is null || Target is not { } picture)
            return;
        var copy = Targets.Get("Filter", Width, Height, picture.Texture.Format, index: (int)picture.Texture.Format);
        commands.Copy(picture, copy);
        commands.Blit(copy.Texture, picture, material);
    }

    /// <summary>Whether there is anything that the filter would draw.</summary>
    public bool Sees(in RendererFilter filter)
    {
        Gather(filter, Frustum);
        return _Items.Count > 0;
    }

    public void DrawRenderers(CommandList commands, in RendererFilter filter) => DrawRenderers(commands, filter, ViewProjection, Frustum);

    /// <summary>Draws renderers as seen from another viewpoint: solid ones by material, transparent ones from far to near.</summary>
    public void DrawRenderers(CommandList commands, in RendererFilter filter, in Matrix4x4 viewProjection, in Frustum frustum)
    {
        Gather(filter, frustum);
        commands.Globals.Set(_ViewProjection, viewProjection);
        foreach (var (_, _, candidate, slot, material, pass) in _Items)
        {
            var (renderer, _, distance) = _Candidates[candidate];
            bool isFar = filter.Coarse || distance * Camera.HalfView > Quality.DetailDistance * UsualHalfView;
            try
            {
                renderer.Draw(commands, new RendererDraw(this, slot, material, pass, isFar, frustum));
            }
            catch (Exception exception)
            {
                Log.Once($"Drawing {renderer}", exception);
            }
        }

        commands.Globals.Set(_ViewProjection, ViewProjection);
    }

    internal void Begin(Graphics graphics)
    {
        (Width, Height) = graphics.PictureSize(Camera);
        Quality = graphics.Quality;
        Position = Camera.Transform.Position;
        Forward = Camera.Transform.Rotation.Forward();
        var viewProjection = Camera.ViewMatrix * Camera.ProjectionMatrix;
        LastViewProjection = ViewProjection == default ? viewProjection : ViewProjection;
        ViewProjection = viewProjection;
        Frustum = new Frustum(viewProjection);
        OpenFrustum = Frustum;
        PixelAngle = 2 * Camera.HalfView / Height;
        Target = Scene;
        IsUnderWater = false;
        Post = PostSettings.Blend(graphics.Volumes, Camera.PostProcessing && Quality.PostProcessing);

        _Candidates.Clear();
        for (int i = 0; i < graphics.Renderers.Count; i++)
        {
            if (Shows(graphics.Renderers[i].Object))
                Consider(graphics.Renderers[i]);
        }
    }

    void Consider(Renderer renderer)
    {
        try
        {
            var bounds = renderer.WorldBounds;
            float distance = Vector3.Distance(Position, bounds.ClosestPoint(Position));
            if (distance <= renderer.MaxDetailDistances * Quality.DetailDistance)
                _Candidates.Add((renderer, bounds, distance));
        }
        catch (Exception exception)
        {
            Log.Once($"Drawing {renderer}", exception);
        }
    }

    void Gather(in RendererFilter filter, in Frustum frustum)
    {
        _Items.Clear();
        bool isShadow = filter.Pass == ShaderPass.Shadow;
        for (int i = 0; i < _Candidates.Count; i++)
        {
            var (renderer, bounds, distance) = _Candidates[i];
            bool isTiny = bounds.Size.Length() < filter.SmallestPixels * PixelAngle * distance;
            if (isTiny || (isShadow && !renderer.CastsShadows) || !frustum.Touches(bounds))
                continue;

            for (int slot = 0; slot < renderer.Materials.Length; slot++)
            {
                if (renderer.Materials[slot] is not { } material || material.Queue < filter.FirstQueue || material.Queue > filter.LastQueue)
                    continue;
                int pass = material.Shader.FindPass(filter.Pass);
                if (pass < 0)
                    continue;
                float order = material.Queue < RenderQueue.FirstTransparent ? material.Number : -Vector3.Distance(Position, bounds.Center);
                _Items.Add(new Item(material.Queue, order, i, slot, material, pass));
            }
        }

        CollectionsMarshal.AsSpan(_Items).Sort();
    }

    readonly record struct Item(int Queue, float Order, int Candidate, int Slot, Material Material, int Pass) : IComparable<Item>
    {
        public int CompareTo(Item other)
        {
            if (Queue != other.Queue)
                return Queue - other.Queue;
            if (Order != other.Order)
                return Order.CompareTo(other.Order);
            if (Candidate != other.Candidate)
                return Candidate - other.Candidate;
            return Slot - other.Slot;
        }
    }
}
