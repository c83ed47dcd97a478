/*
 * Stores the ship bench's settings and offers a window to change three of them; the ship is chosen
 * elsewhere. Controls write to the settings service as soon as they are used, and the kind of
 * setting decides when the value takes effect. Closing the window applies what has been waiting.
 * Change events of two settings come back as a short toast, so the user sees the moment a value
 * starts to count.
 */
using MessagePack;
using Quill.Settings;
using Vantor.Controls;
using Vantor.Interface;

namespace Zeph.Gallery.Framework;

/// <summary>The ship bench's settings: one of each kind, and the chosen ship.</summary>
sealed class BenchSettings : SettingsService<BenchSettings.State>
{
    /// <summary>
    /// These names join the attributes on State to the lookups by string, here and in the scene, so
    /// both sides must use the same constant.
    /// </summary>
    public const string Ship = "Ship", Circling = "Circling", Picture = "Picture", Weather = "Weather";

    protected override string StateName => "ShipBench";

    /// <summary>
    /// Starts from the quality now in force, so a first run without saved settings leaves the
    /// picture as it is.
    /// </summary>
    protected override State CreateDefaultState() => new() { PictureLevel = App.Current.Graphics.Quality.Level };

    [MessagePackObject(AllowPrivate = true)]
    internal sealed class State
    {
        /// <summary>
        /// The Key numbers are the fields' places in the serialized data; renumbering them would
        /// make saved settings load into the wrong fields.
        /// </summary>
        [Key(0), Setting(Ship, typeof(ImmediateSetting<string>))] public string ShipId = "pawn_ship_cruiser_drakmoor";
        [Key(1), Setting(Circling, typeof(ImmediateSetting<bool>))] public bool IsCircling = true;
        [Key(2), Setting(Picture, typeof(AppliedSetting<int>))] public int PictureLevel;
        [Key(3), Setting(Weather, typeof(ReloadSetting<string>))] public string Mood = "dusk";
    }
}

/// <summary>Changes the <see cref="BenchSettings"/>, and shows when one of them reports a change.</summary>
sealed class SettingsWindow
{
    const float ToastSeconds = 4;

    /// <summary>
    /// The position in this array is the stored level itself, so reordering the words would change
    /// what a saved number means.
    /// </summary>
    static readonly string[] _Levels = ["Low", "Medium", "High", "Highest"];
    /// <summary>
    /// Must keep the order of the captions Clear, Dusk, Storm: the segment index picks the stored
    /// name, so segment 1 saves "dusk".
    /// </summary>
    static readonly string[] _Moods = ["clear", "dusk", "storm"];

    readonly ISettingsService _Settings;
    readonly Shape _Shade;
    readonly Shape _Toast;
    readonly Text _ToastLine;
    IDisposable? _ToastEnd;

    public SettingsWindow(Canvas screen, ISettingsService settings)
    {
        _Settings = settings;
        _Shade = screen.Shade().Shown(false);
        var window = _Shade.Window("Settings", 800, Close);
        window.Body.Paragraph("Each is saved as you change it. They differ in when they take effect.");
        Row("Go round the ship", "At once")
            .Toggle(Value<bool>(BenchSettings.Circling), isOn => settings.SetValue(BenchSettings.Circling, isOn));
        Row("Picture", "When you close this window")
            .Segments(_Levels, Value<int>(BenchSettings.Picture), level => settings.SetValue(BenchSettings.Picture, level)).Sized(400, 46);
        Row("Weather", "At the next start").Segments(
            ["Clear", "Dusk", "Storm"], Array.IndexOf(_Moods, Value<string>(BenchSettings.Weather)),
            mood => settings.SetValue(BenchSettings.Weather, _Moods[mood])).Sized(400, 46);
        window.Footer.Button("Apply", Close, ButtonKind.Primary);

        _Toast = screen.Plate(Palette.Ink700, Metrics.PanelCorner).Shadowed(Shadow.Menu).At(Anchor.Top, 0, 24).Sized(520, 68)
            .AsRow(16, new Insets(14, 0)).Shown(false);
        _Toast.Disc(Palette.Good.WithAlpha(0.16f), 40).Icon("check", 22, Palette.Good);
        var words = _Toast.Column(2);
        words.Label("A setting has taken effect");
        _ToastLine = words.Label("", TextStyle.Small, Palette.TextMid);
        settings.GetValue<bool>(BenchSettings.Circling).Changed +=
            isOn => Announce(isOn ? "The camera goes round" : "The camera stands still");
        settings.GetValue<int>(BenchSettings.Picture).Changed += level => Announce($"Picture: {_Levels[level]}");

        T Value<T>(string name) => settings.GetValue<T>(name).Value;

        RectTransform Row(string name, string when)
        {
            window.Body.Divider();
            var row = window.Body.Row().Sized(0, 52);
            var column = row.Column(2).Grow();
            column.Label(name, TextStyle.Row);
            column.Label(when, TextStyle.Small, Palette.TextMid);
            return row;
        }
    }

    public bool IsOpen => _Shade.Object.Active;

    public void Open() => _Shade.Shown(true);

    public void FollowKeys(Input input)
    {
        // The state decides which key counts: S only opens, Escape only closes.
        if (input[IsOpen ? Key.Escape : Key.S].WasPressed)
            (IsOpen ? (Action)Close : Open)();
    }

    /// <summary>
    /// The Apply button, the window's own close and Escape all end here, so closing applies the
    /// changes and there is no way to cancel.
    /// </summary>
    void Close()
    {
        _Shade.Shown(false);
        _Settings.ApplySettings();
    }

    void Announce(string line)
    {
        _ToastLine.Value = line;
        _Toast.Shown(true);
        // Ends the earlier countdown first. With toasts at 0 and 3 seconds, the first timer would
        // otherwise hide the second toast at 4 instead of 7.
        _ToastEnd?.Dispose();
        _ToastEnd = Clock.Current.After(ToastSeconds, () => _Toast.Shown(false));
    }
}
