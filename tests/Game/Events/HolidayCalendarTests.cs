using Zeph.Bundles;
using Zeph.Events.Holidays;
using Zeph.Signals;

namespace Zeph.Tests.Events;

public class HolidayCalendarTests
{
    static readonly DateTime _Start = new(2027, 3, 21), _End = new(2027, 4, 6);

    [Fact]
    public void A_holiday_begins_and_ends_while_the_port_is_open()
    {
        using var game = BootedGame.At(_Start.AddSeconds(-30));
        var holiday = game.Get<HolidayEventService>();
        var starts = game.Collect<HolidayEventStartSignal>();
        var ends = game.Collect<HolidayEventFinishSignal>();
        Assert.Equal((false, false), (holiday.HasEvent, IsDecorated()));

        game.SetDate(_Start);
        Assert.True(IsDecorated());
        Assert.Equal("currency_holiday_easter", holiday.GetEventCurrencyItemTypeNameKey());
        Assert.Equal(20, holiday.GetFreePoints());

        game.SetDate(_End.AddSeconds(-0.5));
        Assert.True(holiday.HasEvent);
        game.Wait(1);
        Assert.Equal((false, false), (holiday.HasEvent, IsDecorated()));
        Assert.Equal((1, 1), (starts.Count, ends.Count));
    }

    [Fact]
    public void The_loading_screen_waits_for_the_decoration_too()
    {
        bool isThere = false;
        using var game = new BootedGame(options: new AppOptions { Date = _Start.AddDays(1) }, beforeTask: task =>
        {
            if (task is WaitForSceneResourceLoading)
                isThere = IsDecorated();
        });

        Assert.True(isThere);
    }

    [Fact]
    public void A_clock_that_was_set_back_and_put_right_leaves_the_points()
    {
        using var game = BootedGame.At(_Start.AddDays(1));
        var holiday = game.Get<HolidayEventService>();
        holiday.GetFreePoints();
        holiday.AddProgress();

        game.SetDate(_Start.AddDays(-10));
        Assert.False(holiday.HasEvent);
        game.SetDate(_Start.AddDays(2));
        Assert.Equal(("spring_tide_2027", 20), (holiday.CurrentEventId, holiday.EventPoints));
    }

    static bool IsDecorated() => App.Current.Stage.Objects(inactiveToo: true).Any(each => each.Name == "Decoration");
}
