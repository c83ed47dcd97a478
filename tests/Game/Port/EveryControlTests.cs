using Vantor.Interface;
using Zeph.Startup;

namespace Zeph.Tests.Port;

public sealed class EveryControlTests
{
    const int MaxPresses = 12;

    static readonly Vector2[] _Directions = [Vector2.UnitY, -Vector2.UnitY, -Vector2.UnitX, Vector2.UnitX];

    [Fact]
    public void The_four_directions_of_a_gamepad_reach_all_that_a_click_reaches()
    {
        using var game = new BootedGame(new StartOptions(FirstContext.Menu), FilledProfile.Fill, new AppOptions { Date = PortStops.Date });
        List<string> missed = [];
        foreach (var stop in PortStops.All)
        {
            game.Visit(stop);
            game.Wait(1.5f);
            var wanted = game.Controls;
            missed.AddRange(wanted.Except(Walk(game)).Where(control => control.IsReachable).Select(control => $"{stop.Name}: {control}"));
        }

        Assert.True(missed.Count == 0, string.Join('\n', missed));
    }

    /// <summary>Tries every direction from every control that it has reached.</summary>
    static List<Selectable> Walk(BootedGame game)
    {
        var focus = game.App.Interface.Focus;
        focus.Move(Vector2.UnitY);
        List<Selectable> seen = focus.Selected is { } first ? [first] : [];
        for (int i = 0; i < seen.Count; i++)
        {
            foreach (var direction in _Directions)
            {
                ScrollTo(game, seen[i]);
                focus.Select(seen[i]);

                // A list scrolls to its end before it lets the focus go.
                for (int presses = 0; presses < MaxPresses && focus.Selected == seen[i]; presses++)
                    focus.Move(direction);
                if (focus.Selected is { } reached && !seen.Contains(reached))
                    seen.Add(reached);
            }
        }

        return seen;
    }

    static void ScrollTo(BootedGame game, Selectable control)
    {
        if (control.Object.Find<ScrollView>(Scope.Ancestors) is not { } list)
            return;
        var before = list.Offset;
        list.Reveal(control.RectTransform, atOnce: true);
        if (list.Offset != before)
            game.App.Step();
    }
}
