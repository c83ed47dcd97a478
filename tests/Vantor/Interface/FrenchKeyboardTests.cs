/*
 * Relabels four keys so that place and letter disagree, then checks that commands go by the letter
 * and actions by the place. The constructor does this before each test, as xUnit makes a new
 * instance for each.
 */
using Vantor.Controls;
using Vantor.Interface;

namespace Vantor.Tests.Interface;

public sealed class FrenchKeyboardTests : ScreenTest
{
    public FrenchKeyboardTests()
    {
        foreach (var (place, letter) in (ReadOnlySpan<(Key, string)>)[(Key.Q, "A"), (Key.A, "Q"), (Key.W, "Z"), (Key.Z, "W")])
            App.Input.SetLabel(App.Input[place], letter);
    }

    [Fact]
    public void Commands_go_by_the_letter_on_the_key()
    {
        var field = Screen.Field("abc").Sized(400, 50);
        field.Activate();
        // This place now bears the letter Q, so nothing is selected; the place Q bears the A.
        Tap(Key.A, with: Key.LeftCtrl);
        Assert.Equal("", field.Selection);
        Tap(Key.Q, with: Key.LeftCtrl);
        Assert.Equal("abc", field.Selection);
    }

    [Fact]
    public void Actions_go_by_the_place_of_the_key_and_are_named_by_its_letter()
    {
        var steer = new ActionRecord("Steer", ActionType.Value, ["<Keyboard>/w <Keyboard>/s <Keyboard>/a <Keyboard>/d"]);
        // The places w, s, a and d now bear Z, S, Q and D.
        Assert.Equal("ZSQD", App.Input.CreateMap(new ActionMapRecord { Actions = [steer] })["Steer"].Label);
    }
}
