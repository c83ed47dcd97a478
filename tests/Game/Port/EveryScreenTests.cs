using Quill.UI.Windows;
using Vantor.Interface;
using Zeph.Hud;
using Zeph.Hud.Zooming;
using Zeph.Startup;
using Zeph.UI;

namespace Zeph.Tests.Port;

public sealed class EveryScreenTests
{
    /// <summary>The icon of everything that has none, or one with an unknown name.</summary>
    static readonly Outline _QuestionMark = Icons.Get("help");

    static readonly Vector2[] _Sizes = [new(1280, 720), new(1920, 1080), new(2560, 1080)];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nothing_is_cut_off_overlaps_or_lacks_its_picture(bool ownsEverything)
    {
        var options = new AppOptions { Date = PortStops.Date };
        using var game = new BootedGame(new StartOptions(FirstContext.Menu), ownsEverything ? FilledProfile.Fill : null, options);
        game.TellOfMaintenance();
        List<string> faults = [];
        foreach (var stop in PortStops.All)
        {
            game.Visit(stop);
            foreach (var size in _Sizes)
            {
                game.App.ScreenSize = size;
                game.Wait(1.5f);
                faults.AddRange(game.App.Interface.LayoutFaults().Select(fault => $"{stop.Name} at {size.X}x{size.Y}: {fault}"));
            }

            faults.AddRange(
                from icon in game.App.Stage.FindAll<Icon>()
                where icon.Outline == _QuestionMark
                select $"{stop.Name}: the icon '{icon.IconName}' in {icon.Object.Parent?.Name} is a question mark");
        }

        Findings.AssertNone(faults);
    }

    [Fact]
    public void Every_screen_can_be_switched_to_and_every_window_of_the_port_has_a_stop()
    {
        var states = GameTypes.Implementing<UIPanelService>()
            .SelectMany(service => ((UIPanelService)Activator.CreateInstance(service)!).States).ToList();
        Type[] shownByThemselves = [typeof(GameDebugPanel), typeof(ZoomPawnOrientationPanel)];
        var stops = PortStops.All.Select(stop => stop.Name).ToList();
        Findings.AssertNone(
        [
            .. from state in GameTypes.Implementing<UIState>()
               where state != typeof(UIState) && !states.Exists(listed => listed.GetType() == state)
               select $"{state.Name} is missing in the list of its service: MenuUIService.cs in port, GameUIService.cs at sea",
            .. from panel in GameTypes.Implementing<UIPanel>().Except(shownByThemselves)
               where !states.Exists(listed => listed.Panels.Contains(panel))
               select $"{panel.Name} is never shown: no state names it",
            .. from window in GameTypes.MarkedWith<WindowAttribute>().Select(each => each.Type)
               where window.Assembly != typeof(BattleScreen).Assembly && !stops.Exists(stop => stop.StartsWith(window.Name))
               select $"{window.Name} is missing in PortStops.cs, by which the gallery and the checks of layout, keys and languages reach it",
        ]);
    }
}
