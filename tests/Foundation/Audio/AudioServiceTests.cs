/*
 * Plays sounds through an AudioService on a running App and checks which playbacks go on and which
 * names are logged.
 */
using Zeph.Audio;

namespace Zeph.Tests.Audio;

public sealed class AudioServiceTests
{
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_single_sound_stops_its_earlier_playback_in_any_variant(bool forceSingle, bool firstGoesOn)
    {
        using var app = new App();
        var audio = new AudioService();
        var first = audio.PlaySound3D("explosion_near", forceSingle, rise: false, Vector3.One)!;
        app.RunFor(0.5f);
        var second = audio.PlaySound2D("explosion_near", forceSingle)!;

        // The first playback is 3D and the second 2D, yet with forceSingle the second ends the
        // first; without it both go on.
        Assert.Equal((firstGoesOn, true), (first.IsPlaying, second.IsPlaying));
    }

    [Fact]
    public void An_unknown_name_is_reported_and_the_empty_one_is_not()
    {
        using var app = new App();
        using var log = new StrictLog();

        Assert.Null(new AudioService().PlaySound2D(""));
        Assert.Null(new AudioService().PlaySound2D("foghorn_of_doom"));
        Assert.Equal(["there is no foghorn_of_doom track"], log.Errors);
    }
}
