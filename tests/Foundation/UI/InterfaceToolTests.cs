using Quill.UI.DebugTools;
using Quill.UI.Interpolators;
using Vantor.Devices;
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.UI.Parts;

namespace Zeph.Tests.UI;

public sealed class InterfaceToolTests : IDisposable
{
    readonly StrictLog _Log = new();
    readonly App _App = new();

    public void Dispose()
    {
        _App.Dispose();
        _Log.Dispose();
    }

    [Fact]
    public void A_debug_panel_begins_closed_and_opens_and_shuts_in_turn()
    {
        var panel = Ui.Screen("Debug").Box().Object;
        var driver = panel.Add(new UICurveInterpolatorDriver { TargetFraction = 1 });
        var view = panel.Add(new DebugPanelView { Driver = driver });
        List<float> fractions = [];
        for (var i = 0; i < 3; i++)
        {
            _App.RunFor(1);
            fractions.Add(driver.CurrentFraction);
            view.InvertState();
        }

        Assert.Equal([0, 1, 0], fractions);
    }

    [Theory]
    [InlineData(true, new[] { 2, 1, 0 })]
    [InlineData(false, new[] { 2, 0 })]
    public void A_picture_sharpens_level_by_level_and_never_stays_blurred(bool staysShown, int[] expected)
    {
        var texture = new Texture(8, 8) { Filter = TextureFilter.Mipmaps };
        var image = Ui.Screen("Shop").Box().Object.Add(new Image { Texture = texture }).Object;
        image.Add<RawImageSequentialMipLoader>();
        List<int> levels = [];
        for (var i = 0; i < 5; i++)
        {
            _App.Step();
            levels.Add(texture.RequestedMipLevel);
            image.Active = staysShown;
        }

        Assert.Equal(expected, levels.Distinct());
    }

    [Fact]
    public void A_panel_follows_the_notch_and_its_backdrop_still_covers_the_screen()
    {
        var screen = Ui.Screen("Battle");
        var panel = screen.Box().Stretch();
        var backdrop = panel.Box().Stretch();
        panel.Add(new ScreenSafeArea { IgnoreTransforms = { backdrop } });

        _App.Device.SafeArea = new Rect(132, 63, 1788, 1017);
        _App.Step();
        AssertCovers(new Rect(92, 44, 1828, 1036), panel);
        AssertCovers(new Rect(0, 0, 1920, 1080), backdrop);

        _App.Device.SafeArea = new Rect(0, 63, 1788, 1017);
        _App.Device.Orientation = ScreenOrientation.LandscapeRight;
        _App.Step();
        AssertCovers(new Rect(0, 44, 1828, 1036), panel);
        AssertCovers(new Rect(0, 0, 1920, 1080), backdrop);

        static void AssertCovers(Rect expected, RectTransform rect) =>
            Assert.InRange((expected.Min - rect.WorldRect.Min).Length() + (expected.Max - rect.WorldRect.Max).Length(), 0, 0.01f);
    }

    [Fact]
    public void Mesh_effects_tint_along_a_line_and_carry_data()
    {
        var bar = Ui.Screen("Pass").Box().Sized(100);
        var gradient = bar.Add(new UILinearGradient { Position1 = bar.Box().At(Anchor.Left), Position2 = bar.Box(), Color1 = Color.Black });
        _App.Step();
        var mesh = new UiMesh();
        mesh.AddRect(bar.Rect, new Color(1, 0, 0));

        bar.Add(new UILinearGradientGraphic { Gradient = gradient }).Modify(mesh);
        bar.Add(new UIDataEncoderUV1 { Data = Vector4.One }).Modify(mesh);

        Assert.All(mesh.Vertices.ToArray(), corner =>
            Assert.Equal((new Color(corner.Position.X < 0 ? 0 : 1, 0, 0), Vector4.One), (Color.Unpack(corner.Color), corner.Uv1)));
    }

    [Fact]
    public void The_frame_rate_report_holds_its_samples_and_the_log_no_ids()
    {
        var label = Ui.Screen("Debug").Label("");
        label.Add(new FPSCounter());
        var logger = label.Add(new FPSLogger { BaseAddress = "file:///none", ScriptId = "secret1", SheetId = "secret2", SendDuration = 2 });

        logger.ToggleRecording();
        Assert.True(_App.RunUntil(() => !logger.PerformanceCheck));

        Assert.Matches(@"/exec\?sheetId=\.\.\.&array=\d\d%2C\d\d%2C&project=.*&time=[\d.%]+&device=", _Log.Entries[0].Message);
        Assert.DoesNotContain(_Log.Entries, entry => entry.Message.Contains("secret"));
    }

    [Fact]
    public void A_debug_slider_moves_only_while_it_is_switched_on()
    {
        var row = new DebugSlider(Ui.Screen("Debug"), "Bots", 0, 9, wholeNumbers: true);
        var slider = row.Object.Find<Slider>(Scope.Descendants)!;
        Assert.False(slider.Interactable);

        row.Toggle = true;
        row.Value = 4.2f;
        Assert.Equal((true, "4"), (slider.Interactable, row.Object.FindAll<Text>(Scope.Descendants)[^1].Literal));
        row.Interactable = false;
        Assert.False(slider.Interactable);
    }

    [Theory]
    [InlineData(-5, "^Just now$")]
    [InlineData(1.5, "^1 min ago$")]
    [InlineData(180, @"^\d\d:\d\d$")]
    [InlineData(1440, "^More than a day ago$")]
    public void A_message_says_how_old_it_is(double minutes, string pattern) =>
        Assert.Matches(pattern, _App.Clock.UtcNow.AddMinutes(-minutes).ToElapsedTime(Quill.Localization.LocalizationService.Current));
}
