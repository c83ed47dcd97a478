using System.Globalization;
using Quill.Toolbox;
using Quill.UI.DebugTools;
using TamberLib.Hosting;
using TamberLib.Rendering.Cameras;
using TamberLib.Toolbox.Components;
using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Zeph.Toolbox.Components;
using Timer = TamberLib.Toolbox.Components.Timer;

namespace Zeph.Tests.Toolbox;

public sealed class ToolTests : IDisposable
{
    readonly StrictLog _Log = new();
    readonly App _App = new();
    readonly List<object> _Said = [];

    public void Dispose()
    {
        _App.Dispose();
        _Log.Dispose();
    }

    [Fact]
    public void Numbers_and_durations_have_their_fixed_forms_and_the_decimal_sign_of_the_language()
    {
        (string Written, string Expected)[] forms =
        [
            (0.ToCurrencyString("JPY"), "0"),
            (1234567.ToCurrencyString("JPY"), "1,234,567"),
            (1234.5f.ToCurrencyString("EUR"), "1 234.50"),
            (0f.ToSpacedString(), "0.00"),
            (3f.ToSpacedString(), "3"),
            (1234.5f.ToSpacedString(0), "1 235"),
            (1234567890L.ToSpacedString(), "1234 567 890"),
            ((-1500).ToSpacedString(), "-1 500"),
            (9999.ToCleverSymbolString(), "9 999"),
            (12345.ToCleverSymbolString(), "12.3K"),
            (999999.ToCleverSymbolString(), "1000K"),
            (1500000.ToCleverSymbolString(), "1.5M"),
            (1994.ToRomanString(), "MCMXCIV"),
            (VantorUtils.GetFormattedTimeMMSS(3725), "62:05"),
            (VantorUtils.GetFormattedTimeMMSSmm(65.25f), "01:05:25"),
            (new TimeSpan(1, 2, 3, 4).GetFormattedTimeDDHHMMSS(), "01:02:03:04"),
            (new TimeSpan(1, 2, 3, 4).GetFormattedTimeComponents(2), "1d 2h"),
            (TimeSpan.FromSeconds(0.5).GetFormattedTimeComponents(3), "0s"),
            (TimeSpan.FromHours(2.5).GetFormattedMaxTimeComponent(), "2 hours"),
        ];
        Assert.All(forms, form => Assert.Equal(form.Expected, form.Written));

        _App.Interface.Numbers = CultureInfo.GetCultureInfo("de-DE");
        Assert.Equal("1 234,5", 1234.5f.ToSpacedString());
    }

    [Theory]
    [InlineData(0.5f, 0.5f, true)]
    [InlineData(1.5f, 0.5f, false)]
    [InlineData(0.5f, 1, true)]
    [InlineData(0.5f, 0, false)]
    public void A_polygon_owns_its_upper_edge(float x, float y, bool inside) =>
        Assert.Equal(inside, new Vector2(x, y).CheckPositionInBounds([new(0, 0), new(1, 0), new(1, 1), new(0, 1)]));

    [Theory]
    [InlineData(-1, 0, 0)]
    [InlineData(5, 3, 2)]
    [InlineData(99, 3, 4)]
    public void A_path_is_traced_between_its_ends(float distance, float x, float z) =>
        Assert.Equal(new Vector3(x, 0, z), new Vector3[] { Vector3.Zero, new(3, 0, 0), new(3, 0, 4) }.TraceDistance(distance));

    [Theory]
    [InlineData(3, new object[] { 2, 1, 0, "out" })]
    [InlineData(0, new object[] { "out" })]
    public void A_timer_ticks_its_seconds_and_ends_once(float seconds, object[] expected)
    {
        using var timer = new Timer(new SceneObject("host").Add<UpdateProvider>(), seconds);
        timer.SetCallbacks(() => _Said.Add("out"), (_, share) => Assert.True(float.IsFinite(share)), second => _Said.Add(second));
        timer.Run();
        _App.RunFor(4);

        Assert.Equal(expected, _Said);
    }

    [Fact]
    public void An_invoke_buffer_runs_the_last_push_also_after_its_host_was_off()
    {
        var host = new SceneObject("host").Add<UpdateProvider>();
        using var buffer = new InvokeBuffer(host);
        buffer.Push(() => _Said.Add("lost with the host"));
        host.Object.Active = false;
        host.Object.Active = true;
        buffer.Push(() => _Said.Add("replaced"));
        buffer.Push(() => _Said.Add("last"));
        buffer.Push(() => _Said.Add("at once"), ignore: true);
        _App.Step(3);

        Assert.Equal(["at once", "last"], _Said);
    }

    [Fact]
    public void Waits_call_back_in_their_own_time()
    {
        var host = new SceneObject("host").Add<UpdateProvider>();
        TimeSwitcher.SetTimescale(TimeSwitcher.TimeType.Game, 0.5f);
        host.DelayMethod(0.4f, () => _Said.Add("game time"));
        host.DelayedAction(0.6f, () => _Said.Add("real time"), realtime: true);
        host.WaitUntil(() => _Said.Contains("real time"), () => _Said.Add("condition"));
        host.WaitForEndFrame(() => _Said.Add("end of frame"));
        Assert.True(host.Start(FiberUtil.WaitForRealSeconds(0)).IsDone);
        _App.RunFor(1);

        Assert.Equal(["end of frame", "real time", "condition", "game time"], _Said);
    }

    [Fact]
    public void A_cached_preference_keeps_its_first_default_and_writes_through()
    {
        Assert.Equal((5, 5), (DevicePrefsCached.GetInt("visits", 5), DevicePrefsCached.GetInt("visits", 7)));
        DevicePrefsCached.SetInt("visits", 6);
        Assert.Equal((6, 6), (DevicePrefsCached.GetInt("visits"), _App.Preferences.GetInt("visits", 0)));
    }

    [Fact]
    public void Markers_get_particles_up_to_the_systems_limit_and_give_them_back()
    {
        var root = new SceneObject("cache");
        var lamps = new SceneObject("lamps", root).Add(new ParticleSystem { MaxCount = 2, Lifetime = 100, StartSpeed = 0 });
        var cache = root.Add<ParticlesCache>();
        var proxies = Enumerable.Range(1, 3).Select(x =>
        {
            var mast = new SceneObject("mast") { Transform = { Position = new Vector3(x, 0, 0) } };
            return mast.Add(new ParticlesCacheProxy { Cache = cache, ParticleSystemName = "lamps" });
        }).ToArray();

        _App.Step(2);
        Assert.Equal(2, lamps.Count);
        proxies[0].Enabled = proxies[1].Enabled = false;
        _App.Step(2);
        Assert.Equal(new Vector3(3, 0, 0), Assert.Single(lamps.Particles.ToArray()).Position);
    }

    [Fact]
    public void A_plane_fills_its_cameras_view()
    {
        var camera = new SceneObject("camera").Add(new Camera { FieldOfView = 60 });
        var plane = new SceneObject("plane", camera.Object) { Transform = { Position = new Vector3(0, 0, 10) } }.Add<CameraSizedPlane>();
        _App.Step();

        Assert.InRange(Vector3.Distance(new Vector3(20.53f, 11.55f, 1), plane.Transform.LocalScale), 0, 0.01f);
    }

    [Fact]
    public void Tags_are_found_while_their_object_lives()
    {
        var tag = new SceneObject("title").Add(new Tag { Tags = ["heading"] });
        Assert.Same(tag, TagRegistry.GetObjectByTag<Tag>("heading"));

        tag.Object.DestroyNow();
        Assert.Null(TagRegistry.GetObjectByTag<Tag>("heading"));
        Assert.Equal(["Object with custom tag: heading not found"], _Log.Warnings);
    }

    [Fact]
    public void The_frame_rate_is_known_after_the_first_period()
    {
        var counter = new FPSCounterObject();
        _App.Frame += counter.Update;

        _App.Step(29);
        Assert.Equal(0, counter.CurrentFPS);
        _App.Step(2);
        Assert.InRange(counter.CurrentFPS, 60, 62);
    }
}
