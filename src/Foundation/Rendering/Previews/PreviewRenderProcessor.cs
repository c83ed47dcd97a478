/*
 * Turns a descriptor into a finished texture. RenderPreview finds the constructor registered for
 * the descriptor's type, lets it fill a temporary studio, and has the resulting corners framed on
 * a worker. Its drawing stages then hand render targets along in a fixed order: the shadow map
 * feeds the colours, the light feeds developing, and the developed picture is read back. One
 * framing gives these stages their camera, shadow matrix and sizes, so that they agree.
 * Registration must come before the first request.
 */
using System.Threading.Tasks;
using Vantor.Drawing;
using Vantor.Drawing.Post;
using Zeph.Models.Studio;

namespace Quill.Rendering.Previews;

/// <summary>
/// Renders a thing alone, with its own light. Its models are built on a worker thread, and the graphics card gets one short stage in each
/// frame: shadows, colours, developing, reading back.
/// </summary>
public sealed class PreviewRenderProcessor
{
    /// <summary>
    /// Counts along each axis: a picture of 256 by 128 gets light of 512 by 256, four samples for
    /// each final pixel.
    /// </summary>
    const int Oversampling = 2;
    const int ShadowSize = 1024;
    const float OutlineBlur = 0.5f;

    [Dependency] readonly PreviewConfig _Config = null!;

    /// <summary>
    /// Looked up by the exact runtime type, so a descriptor derived from a registered type needs
    /// its own entry.
    /// </summary>
    readonly Dictionary<Type, Action<IPreviewDescriptor, PreviewRenderSetup>> _ItemConstructors = [];

    readonly BlurModule _BlurModule = new() { Intensity = OutlineBlur };
    readonly IconCombineModule _CombineModule = new();
    readonly RenderTargetPool _Targets = new();

    /// <summary>
    /// A single texel gives the same light wherever it is sampled. It is made at first use and
    /// kept, so a later change of CeilingLight has no effect on it.
    /// </summary>
    Texture Ceiling => field ??= new Texture(1, 1, TextureFormat.RgbaHalf, Texture.Bytes([new Vector4(_Config.CeilingLight, 1)]));

    /// <summary>
    /// A second constructor for the same descriptor type makes Add throw.
    /// </summary>
    public void RegisterItemConstructor<TDescriptor>(IPreviewConstructor<TDescriptor> constructor) where TDescriptor : IPreviewDescriptor =>
        _ItemConstructors.Add(typeof(TDescriptor), (descriptor, setup) => constructor.Construct((TDescriptor)descriptor, setup));

    /// <summary>The picture, with its first row at the bottom; null if the thing has no model.</summary>
    public async Task<Texture?> RenderPreview(IPreviewDescriptor descriptor)
    {
        var (setup, showpiece) = Construct(descriptor);
        // The pattern lets only a non-empty list through, because the framing takes minima and
        // maxima, which throw on an empty one.
        var framing = await App.Current.Workers.Run(() =>
            showpiece.Make() is [_, ..] corners ? PreviewFraming.Around(corners, setup, _Config) : null);
        if (framing is null)
            return null;

        // The shaders expect two maps side by side, of which the studio needs the first.
        var shadows = new RenderTarget(2 * ShadowSize, ShadowSize, TextureFormat.Depth, filter: TextureFilter.Compare);
        var light = new RenderTarget(Oversampling * framing.Width, Oversampling * framing.Height, TextureFormat.RgbaHalf, withDepth: true);
        var picture = new RenderTarget(framing.Width, framing.Height);
        try
        {
            await DrawAndWait(commands => DrawShadows(commands, shadows, showpiece, setup, framing));
            await DrawAndWait(commands => DrawColors(commands, light, showpiece, setup, SceneValues(setup, framing, shadows)));
            await DrawAndWait(commands => Develop(commands, light, picture, setup));
            Texture? result = null;
            await DrawAndWait(commands => result = commands.ReadBack(picture));
            // Copies the pixels, so the result outlives the targets released below.
            return new Texture(framing.Width, framing.Height, pixels: result!.Pixels.ToArray()) { Filter = TextureFilter.Mipmaps };
        }
        finally
        {
            shadows.DisposeWhole();
            light.DisposeWhole();
            picture.DisposeWhole();
        }
    }

    /// <summary>Draws now, and leaves the rest of the frame to the game.</summary>
    static Wait DrawAndWait(Action<CommandList> draw)
    {
        Graphics.Current.DrawNow(draw);
        return Wait.NextFrame;
    }

    static void DrawShadows(CommandList commands, RenderTarget map, Showpiece showpiece, PreviewRenderSetup setup, PreviewFraming framing)
    {
        var values = new ShaderValues();
        // Squeezes the view into the left half of the double map: x from -1 to 1 becomes -0.5 to
        // 0.5, then -1 to 0. Height and depth stay as they are.
        values.Set("_ViewProjection", framing.ToShadowMap * Matrix4x4.CreateScale(0.5f, 1, 1) * Matrix4x4.CreateTranslation(-0.5f, 0, 0));
        commands.SetTarget(map);
        commands.Clear();
        showpiece.Draw(commands, setup.Material, ShaderPass.Shadow, values);
    }

    /// <summary>Does not restore the keywords, because each of the world's cameras sets them itself.</summary>
    static void DrawColors(CommandList commands, RenderTarget light, Showpiece showpiece, PreviewRenderSetup setup, ShaderValues values)
    {
        commands.SetKeyword("SHADOWS", true);
        commands.SetKeyword("UNDER_WATER", false);
        commands.SetTarget(light);
        commands.Clear(Color.Clear);
        showpiece.Draw(commands, setup.Material, ShaderPass.Forward, values);
    }

    (PreviewRenderSetup, Showpiece) Construct(IPreviewDescriptor descriptor)
    {
        var construct = _ItemConstructors.GetValueOrDefault(descriptor.GetType())
            ?? throw new InvalidOperationException($"constructor for type {descriptor.GetType()} not registered!");
        var setup = new PreviewRenderSetup(new SceneObject("Studio") { Active = false });
        try
        {
            construct(descriptor, setup);
            // Evaluated before the finally block destroys the host, so the showpiece must take
            // what it needs in its constructor. Later stages may use the setup's other values, but
            // not its host.
            return (setup, new Showpiece(setup.ItemHost));
        }
        finally
        {
            setup.ItemHost.Destroy();
        }
    }

    ShaderValues SceneValues(PreviewRenderSetup setup, PreviewFraming framing, RenderTarget shadows)
    {
        var values = new ShaderValues();
        values.Set("_ViewProjection", framing.ViewProjection);
        values.Set("_CameraPosition", framing.CameraPosition);
        values.Set("_CameraRight", setup.CameraArm.Right());
        values.Set("_CameraUp", setup.CameraArm.Up());
        values.Set("_CameraForward", setup.CameraArm.Forward());
        values.Set("_SunDirection", framing.TowardsLight);
        values.Set("_SunColor", _Config.KeyLight);
        values.Set("_SkyDisc", Ceiling);
        values.Set("_WaterLight", _Config.FloorLight);
        values.Set("_WallLight", 0);
        values.Set("_FogDensity", 0);
        // The reciprocal of the exposure that Develop passes on, so that the two cancel when
        // multiplied: at an exposure of 2, 0.5 * 2 = 1. Exposure must therefore not be 0.
        values.Set("_Emission", 1 / _Config.Exposure);
        values.Set("_SurfaceNoise", NoiseTextures.Surface);
        values.Set("_ShadowMap", shadows.Texture);
        values.Set("_ShadowNear", framing.ToShadowMap);
        // Near and far share one matrix, as only one map is drawn.
        values.Set("_ShadowFar", framing.ToShadowMap);
        // The first two numbers are roughly a shadow texel's width in metres: a radius of 51.2
        // gives 102.4 / 1024 = 0.1. The third is its share of one map's width.
        values.Set("_ShadowTexel", new Vector3(2 * framing.Radius, 2 * framing.Radius, 1) / ShadowSize);
        return values;
    }

    void Develop(CommandList commands, RenderTarget light, RenderTarget picture, PreviewRenderSetup setup)
    {
        // Must precede combining, which needs both the sharp and the blurred light. The glow
        // spreads into the margin that the framing kept free.
        var glow = _BlurModule.ProcessImage(commands, _Targets, light.Texture);
        _CombineModule.ProcessImage(commands, picture, light.Texture, glow, _Config, fadesAtSides: setup.CloseUp is not null);
    }
}
