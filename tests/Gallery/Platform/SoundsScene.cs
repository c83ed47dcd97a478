using Vantor.Interface;
using Vantor.Sound;

namespace Zeph.Gallery.Platform;

[GalleryScene("sounds", "every sound by a click, with the volumes of the groups and the mix under water")]
sealed class SoundsScene : GalleryScene
{
    readonly Dictionary<string, PlayingSound?> _Started = [];
    Text _Playing = null!;
    float _Side;

    protected override void OnCreated()
    {
        var screen = Ui.Screen("Sounds", parent: Object);
        screen.Plate(Palette.Ink600).BlendedTo(Palette.Ink900).Stretch();
        var grid = screen.Box().Stretch(new Insets(440, 32, 32, 32)).AsGrid(new Vector2(230, 40), spacing: 8);
        foreach (var info in App.Sound.Table.All)
            grid.Button(info.Name, () => Switch(info), height: 40).Caption!.With(caption => caption.Style = TextStyle.Small).Shortened();

        var mix = screen.Panel().At(Anchor.TopLeft, 32, 32).Sized(376, 0).AsColumn(12, 24);
        mix.Label("Mix", TextStyle.PanelTitle);
        foreach (var group in Enum.GetValues<SoundGroup>())
            Fader(mix, group.ToString(), 1, volume => App.Sound.SetVolume(group, volume));
        Fader(mix, "Under water", 0, weight => App.Sound.UnderWater = weight);
        Fader(mix, "From left to right", 0.5f, share => _Side = share * 2 - 1);
        mix.Button("Silence", () => App.Sound.StopAll(0.3f));
        _Playing = mix.Paragraph("", TextStyle.Small, Palette.TextMid);
    }

    protected override void OnFrame() => _Playing.Literal = string.Join(", ", App.Sound.Playing.Select(sound => sound.Info.Name));

    static void Fader(IElement parent, string name, float value, Action<float> changed)
    {
        parent.Label(name, TextStyle.Small, Palette.TextMid);
        parent.Slider(value, changed);
    }

    void Switch(SoundInfo info)
    {
        if (info.Loops && _Started.Remove(info.Name, out var running) && running is { IsPlaying: true })
            running.Stop(0.3f);
        else
            _Started[info.Name] = App.Sound.Play(info.Name, Rotations.Euler(0, _Side * 90, 0).Forward() * 5);
    }
}
