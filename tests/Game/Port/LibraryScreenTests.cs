using TamberLib.UI.Library;
using Vantor.Interface;
using Zeph.Online.Backend;

namespace Zeph.Tests.Port;

public sealed class LibraryScreenTests : IDisposable
{
    readonly BootedGame _Game = new();

    Gui Gui => _Game.Get<Gui>();

    public void Dispose() => _Game.Dispose();

    [Fact]
    public void The_newest_message_alone_can_be_answered_and_a_hidden_box_is_used_again()
    {
        List<string> answers = [];
        var first = Show("First");
        Show("Second");
        _Game.Wait();

        Assert.Single(_Game.Controls);
        _Game.Click("Second");
        _Game.Click("First");

        Assert.Equal(["Second", "First"], answers);
        Assert.False(Gui.PopUpBackgroundInstance.Object.Active);
        Assert.Same(first, Show("Third"));

        GenericMessageBoxScreen? Show(string label) =>
            GenericMessageBoxScreen.Show(new() { ButtonALabel = label, ButtonAAction = () => answers.Add(label) });
    }

    [Fact]
    public void A_box_that_stays_only_acts_until_its_time_is_up_and_names_the_player()
    {
        int taps = 0;
        var box = GenericMessageBoxScreen.Show(new() { Caption = "Banned", ShowIdentity = true, TapAnywhereAction = () => taps++ })!;
        box.SetAutoHide(false, delayToInvert: 1);
        _Game.Wait();
        Assert.Contains("ID: " + _Game.Get<AccountInfoService>().PlayerId, _Game.Words);

        box.Close();
        _Game.Click(box, thenWait: 1);
        Assert.True(Gui.AnyVisibleDialog);
        _Game.Click(box);
        Assert.Equal((2, false), (taps, Gui.AnyVisibleDialog));
    }

    [Fact]
    public void A_missing_template_is_logged_and_shows_nothing()
    {
        Assert.Null(GenericMessageBoxScreen.Show(new() { Prefab = "Nothing" }));
        Assert.Equal(2, _Game.Log.Errors.Count());
    }

    [Fact]
    public void A_screen_takes_the_place_of_the_last_and_the_way_back_ends_at_the_first()
    {
        var first = Gui.Show<Harbour>()!;
        var second = Gui.Show<Chart>()!;
        Assert.Equal((false, nameof(Harbour)), (first.Object.Active, Gui.GetPreviousScreen()));

        Gui.GoBack();
        Gui.GoBack();
        Assert.Same(first, Gui.TopScreen);
        Assert.Equal((false, ""), (second.Object.Active, Gui.GetPreviousScreen()));
    }

    [Fact]
    public void Notices_come_one_at_a_time_and_class_by_class()
    {
        var notices = Gui.Object.Add(new NotificationGui());
        Component first = notices.Show<Harbour>()!, other = notices.Show<Chart>()!, second = notices.Show<Harbour>()!;
        foreach (var expected in (Component[])[first, second, other])
        {
            Assert.Same(expected.Object, Assert.Single(Gui.PopUpCanvas.Object.Children, child => child.Active));
            notices.Close(expected);
        }

        _Game.Wait();
        Assert.False(Gui.PopUpBackgroundInstance.Object.Active);
    }

    sealed class Harbour : Widget
    {
        [Template(Gui.Folder + nameof(Harbour))]
        static SceneObject Build() => Ui.Root("").Add(new Harbour()).Object;
    }

    sealed class Chart : Widget
    {
        [Template(Gui.Folder + nameof(Chart))]
        static SceneObject Build() => Ui.Root("").Add(new Chart()).Object;
    }
}
