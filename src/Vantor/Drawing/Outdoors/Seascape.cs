namespace Vantor.Drawing.Outdoors;

/// <summary>Sun, sky, fog, sea, rain and colour grade of one mood: all that a scene needs to be outdoors.</summary>
public sealed class Seascape : Component
{
    /// <summary>
    /// The light that the sea reflects onto walls. Without it, a ship that sails towards the sun would look black to its player.
    /// </summary>
    const float WallLight = 0.9f;

    /// <summary>The light that snow reflects from all sides. Without it, ships would be black on the side away from the sun.</summary>
    const float SnowLight = 1.3f;

    static readonly string[] _Globals =
        ["_SkyDisc", "_FogDensity", "_WaterLight", "_WallLight", "_WaterFog", "_FogBlur", "_NightLightsIntensity", "_SnowCover"];

    readonly PostVolume _Grade = new() { Priority = -100 };
    readonly DrawPass[] _Passes;
    readonly Specks _Specks = new();
    readonly Glare _Glare = new();
    SkyPicture? _Picture;

    public Seascape() => _Passes =
    [
        new DrawPass("Sky light", PassEvent.Start, WhileCurrent(SetLighting)),
        new DrawPass("Sky", PassEvent.Sky, WhileCurrent(DrawSky)),
        new DrawPass("Rain", PassEvent.AfterTransparents, WhileCurrent((commands, view) => _Specks.Draw(commands, view, Mood!))),
        new DrawPass("Glare", PassEvent.AfterTransparents, WhileCurrent((commands, view) => _Glare.Draw(commands, view, HasHalo, HasLensFlares))),
    ];

    /// <summary>The seascape that was enabled last.</summary>
    public static Seascape? Current => Graphics.Current.Seascapes.LastOrDefault();

    /// <summary>Setting it changes everything at once, the sea's waves included.</summary>
    public required Mood Mood
    {
        get;
        set
        {
            field = value;
            if (IsRunning)
                Apply();
        }
    }

    public bool HasFog { get; set; } = true;

    /// <summary>Off, fog has one colour all round.</summary>
    public bool FogFollowsSky { get; set; } = true;

    /// <summary>Around the sun, where nothing hides it.</summary>
    public bool HasHalo { get; set; } = true;
    public bool HasLensFlares { get; set; } = true;

    public Sea Sea { get; } = new();
    public Light Sun { get; } = new();
    public Vector3 Wind => Mood.Wind;

    Material SkyMaterial => field ??= new Material("Outdoors/Sky");

    protected override void OnCreated()
    {
        new SceneObject("Sun", Object).Add(Sun);
        Object.Add(_Grade);
        Object.Add(Sea);
    }

    protected override void OnEnabled()
    {
        App.Graphics.Seascapes.Add(this);
        App.Graphics.Passes.AddRange(_Passes);
        _Grade.Enabled = true;
        Sea.Enabled = true;
        Sun.Enabled = true;
        Apply();
    }

    protected override void OnDisabled()
    {
        App.Graphics.Seascapes.Remove(this);
        App.Graphics.Passes.RemoveAll(_Passes.Contains);
        _Grade.Enabled = false;
        Sea.Enabled = false;
        Sun.Enabled = false;
        foreach (string name in _Globals)
            App.Graphics.Globals.Remove(name);
    }

    Action<CommandList, CameraView> WhileCurrent(Action<CommandList, CameraView> draw) => (commands, view) =>
    {
        if (Current == this)
            draw(commands, view);
    };

    void Apply()
    {
        Sun.Transform.Rotation = Rotations.Look(-Mood.Sky.TowardsSun);
        Sun.Color = Color.From(Atmosphere.Sunlight(Mood.Sky));
        Sun.Intensity = 1 - 0.9f * Mood.Sky.Overcast;
        Sea.Waves = Mood.Waves;
        Sea.Look = Mood.Water;
        _Grade.Effects = Mood.Picture;
        _Picture = App.Window is null ? null : SkyPicture.Of(Mood.Sky);
    }

    void SetLighting(CommandList commands, CameraView view)
    {
        if (_Picture is null)
            return;
        _Picture.Refine(commands, view, allInSight: App.IsSteady);
        StopDown(view);

        Vector3 sky = _Picture.MeanLight, sun = Sun.Color.Rgb * Sun.Intensity;
        var water = Sea.Look;
        var lightFromAbove = sun * Math.Max(Sun.TowardsSun.Y, 0.1f) * 0.3f + sky * 0.9f;
        commands.Globals.Set("_SkyDisc", _Picture.Disc.Texture);
        commands.Globals.Set("_FogDensity", HasFog ? 1 / Mood.FogDistance : 0);
        commands.Globals.Set("_FogBlur", FogFollowsSky ? 0 : 5);
        commands.Globals.Set("_NightLightsIntensity", Mood.NightLights);
        commands.Globals.Set("_SnowCover", Mood.SnowCover);
        commands.Globals.Set("_WaterLight", water.Deep * 1.5f * sky + water.Scatter * sun * 0.15f + sky * 0.1f);
        commands.Globals.Set("_WallLight", WallLight + SnowLight * Mood.SnowCover);
        commands.Globals.Set("_WaterFog", AdaptedToDark((water.Scatter + water.Deep) * lightFromAbove));
    }

    /// <summary>Towards a low sun a telescope is stopped down, or sea and sky would be one white sheet.</summary>
    void StopDown(CameraView view)
    {
        const float Bearable = 1.1f;
        float glow = _Picture!.AirAhead(view.Forward).Y * view.Post.Exposure;
        float telescope = Maths.SmoothStep(0.4f, 0.2f, view.Camera.HalfView);
        view.Post.Exposure *= float.Lerp(1, Maths.AtMost(Bearable / glow, 1), telescope);
    }

    /// <summary>Eyes adapt to the dark. Without this, a submarine at night or under a snow cloud would be lost in black water.</summary>
    Vector3 AdaptedToDark(Vector3 waterFog)
    {
        const float Ordinary = 0.1f;
        return waterFog * MathF.Sqrt(Maths.AtLeast(Ordinary / (waterFog.Y * (Mood.Picture.Exposure ?? 1)), 1));
    }

    void DrawSky(CommandList commands, CameraView view)
    {
        if (_Picture is null || view.Camera.Background is not null)
            return;
        SkyMaterial.Set("_Coarse", _Picture.Coarse.Texture);
        SkyMaterial.Set("_Fine", _Picture.Fine?.Texture ?? Texture.Clear);
        SkyMaterial.Set("_HalfLens", view.Camera.HalfView * new Vector2(view.Camera.Aspect, 1));
        commands.DrawFullScreen(SkyMaterial);
    }
}
