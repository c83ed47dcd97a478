/*
 * Draws one camera's frame. Draw begins the view, publishes the shader globals and clears the
 * target, then merges the graphics-wide passes and the camera's own into one queue ordered by
 * Event. Just before a pass runs, CopyInputs makes the textures named in its Reads. Passes hand
 * the picture on through view.Target, which a pass may replace, so it is bound afresh for each.
 */
namespace Vantor.Drawing.Passes;

/// <summary>Runs the passes of one camera in order, and gives each the copies that it reads.</summary>
sealed class FrameGraph(Graphics graphics)
{
    static readonly Color _NoSky = new(0.08f, 0.11f, 0.15f);

    /// <summary>
    /// Refilled by each Draw. A pass must not call Draw on the same graph, since that would change
    /// the list while it is being enumerated.
    /// </summary>
    readonly List<DrawPass> _Queue = [];
    Material? _FromDepth;

    public void Draw(Camera camera)
    {
        var commands = graphics.Commands;
        var view = camera.View;
        view.Begin(graphics);
        SetGlobals(commands.Globals, view);
        commands.SetKeyword("UNDER_WATER", false);
        commands.SetTarget(view.Target);
        commands.Clear(camera.Background ?? _NoSky);

        _Queue.Clear();
        Enqueue(graphics.Passes);
        Enqueue(camera.Passes);
        foreach (var pass in _Queue)
        {
            // A pass that throws is logged and the next still runs, so EndFrame is reached. Reads
            // is looked up only now, which lets an earlier pass change it within the frame.
            try
            {
                CopyInputs(commands, view, pass.Reads);
                commands.Mirrored = false;
                commands.SetTarget(view.Target);
                pass.Draw(commands, view);
            }
            catch (Exception exception)
            {
                Log.Once($"Drawing pass '{pass.Name}'", exception);
            }
        }

        view.Targets.EndFrame();
    }

    void Enqueue(List<DrawPass> passes)
    {
        foreach (var pass in passes)
        {
            if (!pass.Enabled)
                continue;
            // Walks back past later events only, so equal ones keep their order: a pass of event 1
            // put into 1, 3 lands between them.
            int place = _Queue.Count;
            while (place > 0 && _Queue[place - 1].Event > pass.Event)
                place--;
            _Queue.Insert(place, pass);
        }
    }

    void SetGlobals(ShaderValues globals, CameraView view)
    {
        var camera = view.Camera;
        var rotation = camera.Transform.Rotation;
        globals.Set("_ViewProjection", view.ViewProjection);
        globals.Set("_CameraPosition", view.Position);
        globals.Set("_CameraRight", rotation.Right());
        globals.Set("_CameraUp", rotation.Up());
        globals.Set("_CameraForward", view.Forward);
        globals.Set("_ScreenSize", new Vector4(view.Width, view.Height, 1f / view.Width, 1f / view.Height));
        globals.Set("_Lens", new Vector3(camera.Near, camera.Far, view.PixelAngle));
        globals.Set("_ClearSight", camera.ClearSight);
        globals.Set("_EffectsBeyond", camera.EffectsBeyond);
        globals.Set("_Time", (float)Clock.Current.GameTime);
        // Dividing by the exposure cancels the film's multiplication by it: at 0.46 this is about
        // 1.2, and 1.2 * 0.46 gives 0.55 again. The floor of 0.01 prevents a division by zero.
        globals.Set("_Emission", 0.55f / Math.Max(view.Post.Exposure, 0.01f));
        globals.Set("_SurfaceNoise", NoiseTextures.Surface);

        var sun = graphics.Lights.LastOrDefault();
        globals.Set("_SunDirection", sun?.TowardsSun ?? Vector3.UnitY);
        globals.Set("_SunColor", sun is null ? Vector3.Zero : sun.Color.Rgb * sun.Intensity);
    }

    void CopyInputs(CommandList commands, CameraView view, CameraReads reads)
    {
        if ((reads & CameraReads.Color) != 0 && view.Target is { } picture)
        {
            var format = picture.Texture.Format;
            var copy = view.Targets.Get("Color copy", view.Width, view.Height, format, index: (int)format);
            commands.Copy(picture, copy);
            commands.Globals.Set("_CameraColor", copy.Texture);
        }

        // Normals and motion are computed from depth, so a request for either needs the depth copy
        // too. It comes from view.Scene, because view.Target may already be the developed picture.
        if ((reads & ~CameraReads.Color) == 0)
            return;
        var depth = view.Targets.Get("Depth copy", view.Width, view.Height, TextureFormat.Depth, filter: TextureFilter.Nearest);
        commands.Copy(view.Scene, depth, color: false, depth: true);
        commands.Globals.Set("_CameraDepth", depth.Texture);

        if ((reads & CameraReads.Normals) != 0)
            DeriveFromDepth(commands, view, depth, "_CameraNormals", pass: 0);
        if ((reads & CameraReads.Motion) != 0)
            DeriveFromDepth(commands, view, depth, "_CameraMotion", pass: 1);
    }

    /// <summary>
    /// The name serves both as the key of the pooled target and as the shader global that receives
    /// it.
    /// </summary>
    void DeriveFromDepth(CommandList commands, CameraView view, RenderTarget depth, string name, int pass)
    {
        _FromDepth ??= new Material("Post/FromDepth");
        Matrix4x4.Invert(view.ViewProjection, out var toWorld);
        _FromDepth.Set("_ScreenToWorld", toWorld);
        _FromDepth.Set("_LastViewProjection", view.LastViewProjection);
        var result = view.Targets.Get(name, view.Width, view.Height, TextureFormat.RgbaHalf);
        commands.Blit(depth.Texture, result, _FromDepth, pass);
        commands.Globals.Set(name, result.Texture);
    }
}
