using System.Threading.Tasks;

namespace Vantor.Drawing.Outdoors;

/// <summary>
/// The upper half of the sky with its clouds. A coarse picture is there at once and lights the scene; a fine one is drawn
/// tile by tile over the next frames, beginning where the camera looks. Scenes with the same sky share both.
/// </summary>
sealed class SkyPicture
{
    const int Columns = 32, Rows = 8, CoarseWidth = 384, DiscSize = 256;
    const int CloudsPass = 0, DiscPass = 1;

    /// <summary>One for the port and one for the battle: each takes 73 MB on the card.</summary>
    const int MaxKept = 2;

    /// <summary>About how many pixels of the fine picture are drawn in one frame, with a graphics card and without one.</summary>
    const int PixelsPerFrame = 250_000, PixelsPerSoftwareFrame = 16_000;

    /// <summary>From a tile's middle to its corner, in degrees.</summary>
    const float TileRadius = 11;

    readonly SkyLook _Look;
    readonly Material _Baker = new("Outdoors/SkyBake");
    readonly List<(int Column, int Row)> _MissingTiles = [];
    readonly Task<Vector4[]> _Air;
    Gpu? _DrawnOn;

    SkyPicture(SkyLook look)
    {
        _Look = look;
        _Air = Task.Run(() => Atmosphere.Table(look));
        _Baker.Set("_TowardsSun", look.TowardsSun);
        _Baker.Set("_Sunlight", Atmosphere.Sunlight(look));
        _Baker.Set("_Layer", new Vector4(look.CloudCover, look.CloudDensity, look.CloudDarkness, look.Overcast));
        _Baker.Set("_Streaks", look.Streaks);
        _Baker.Set("_Shift", look.CloudShift);
        _Baker.Set("_Stars", look.Stars);
    }

    public Vector3 MeanLight { get; private set; }
    public RenderTarget Coarse { get; } = new(CoarseWidth, CoarseWidth / 4, TextureFormat.RgbaHalf, wrap: TextureWrap.RepeatX);

    /// <summary>Clear where its tiles are still missing.</summary>
    public RenderTarget? Fine { get; private set; }

    /// <summary>For reflections, ambient light and fog: it needs no arc tangent and has no seam.</summary>
    public RenderTarget Disc { get; } = new(DiscSize, DiscSize, TextureFormat.RgbaHalf, filter: TextureFilter.Mipmaps);

    public static SkyPicture Of(SkyLook look)
    {
        var kept = Graphics.Current.SkyPictures;
        var picture = kept.Find(earlier => earlier._Look == look) ?? new SkyPicture(look);
        kept.Remove(picture);
        kept.Add(picture);
        if (kept.Count > MaxKept)
            kept.RemoveAt(0);
        return picture;
    }

    /// <summary>The clear air just above the horizon, where a camera looks.</summary>
    public Vector3 AirAhead(Vector3 forward)
    {
        const int Width = Atmosphere.TableWidth, Row = Atmosphere.TableHeight / 8;
        float column = Maths.Repeat(MathF.Atan2(forward.X, forward.Z) / MathF.Tau * Width - 0.5f, Width);
        var row = _Air.Result.AsSpan(Row * Width, Width);
        return Vector4.Lerp(row[(int)column % Width], row[((int)column + 1) % Width], column % 1).AsVector3();
    }

    /// <summary>
    /// The direction that a point of the picture shows. Half of the rows cover the lowest 15 degrees, where the player looks.
    /// </summary>
    public static Vector3 Direction(float u, float v)
    {
        float height = v * v, level = MathF.Sqrt(1 - height * height);
        return new Vector3(MathF.Sin(u * MathF.Tau) * level, height, MathF.Cos(u * MathF.Tau) * level);
    }

    /// <param name="allInSight">Finishes what the camera sees and nothing else, however long it takes: for saved pictures.</param>
    public void Refine(CommandList commands, CameraView view, bool allInSight)
    {
        if (commands.Gpu is not { } gpu)
            return;

        // Baking does not count towards a frame's budget.
        var counters = commands.Counters;
        if (_DrawnOn != gpu)
            DrawCoarse(commands);
        int width = Math.Min(view.Quality.SkyWidth, (view.Height * 5 / 256 + 1) * 256);
        if (width > (Fine?.Width ?? CoarseWidth))
            BeginFine(commands, width);

        float widestAngle = 360;
        int pixelsLeft = gpu.IsSoftware ? PixelsPerSoftwareFrame : PixelsPerFrame;
        if (allInSight)
        {
            var lens = view.Camera.HalfView * new Vector2(view.Camera.Aspect, 1);
            widestAngle = MathF.Atan(lens.Length()) * Maths.ToDegrees + TileRadius;
            pixelsLeft = int.MaxValue;
        }

        while (_MissingTiles.Count > 0 && pixelsLeft > 0)
        {
            var (tile, angle) = NearestMissing(view.Forward);
            if (angle > widestAngle)
                break;
            pixelsLeft -= DrawTile(commands, tile);
        }

        commands.Counters = counters;
    }

    void DrawCoarse(CommandList commands)
    {
        _DrawnOn = commands.Gpu;
        Fine = null;
        _MissingTiles.Clear();

        // Higher rows cover more of the sky.
        var table = _Air.Result;
        var weights = table.Select((_, index) => index / Atmosphere.TableWidth + 0.5f).ToArray();
        MeanLight = table.Zip(weights, (light, weight) => light.AsVector3() * weight).Aggregate(Vector3.Add) / weights.Sum();

        var air = new Texture(Atmosphere.TableWidth, Atmosphere.TableHeight, TextureFormat.RgbaHalf, Texture.Bytes(table))
        {
            Wrap = TextureWrap.RepeatX,
        };
        _Baker.Set("_Air", air);
        _Baker.Set("_Clouds", NoiseTextures.Clouds);
        commands.SetTarget(Coarse);
        commands.DrawFullScreen(_Baker, CloudsPass);
        commands.Blit(Coarse.Texture, Disc, _Baker, DiscPass);
        commands.GenerateMipmaps(Disc.Texture);
    }

    void BeginFine(CommandList commands, int width)
    {
        Fine?.DisposeWhole();
        Fine = new RenderTarget(width, width / 4, TextureFormat.RgbaHalf, wrap: TextureWrap.RepeatX) { Name = "Sky" };
        commands.SetTarget(Fine);
        commands.Clear(Color.Clear);
        _MissingTiles.Clear();
        _MissingTiles.AddRange(Enumerable.Range(0, Columns * Rows).Select(index => (index % Columns, index / Columns)));
    }

    ((int Column, int Row) Tile, float Angle) NearestMissing(Vector3 forward) => _MissingTiles
        .Select(tile => (tile, Angle: Vectors.Angle(forward, Direction((tile.Column + 0.5f) / Columns, (tile.Row + 0.5f) / Rows))))
        .MinBy(candidate => candidate.Angle);

    int DrawTile(CommandList commands, (int Column, int Row) tile)
    {
        int width = Fine!.Width / Columns, height = Fine.Height / Rows;
        commands.SetTarget(Fine);
        commands.Scissor(tile.Column * width, tile.Row * height, width, height);
        commands.DrawFullScreen(_Baker, CloudsPass);
        _MissingTiles.Remove(tile);
        return width * height;
    }
}
