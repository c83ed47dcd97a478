/*
 * Pins down when the bus applies changes made while it delivers a signal, and what happens if a
 * subscriber or a change fails. Listen subscribes a named listener that adds its letter to a
 * shared string, and Fire clears that string, sends one int and returns it. The order of letters
 * therefore shows who was called and when.
 */
using Quill.Signals;

namespace Quill;

public class SignalBusTests
{
    readonly SignalBus _Bus = new();
    string _Heard = "";

    [Fact]
    public void Changes_during_a_delivery_wait_for_its_end_and_keep_their_order()
    {
        // The first delivery still reaches c. Afterwards the changes run in the order made: c and
        // a leave, a joins again behind b, then d joins, and e joins and leaves. The second
        // delivery thus reads "bad".
        Listen("a", () =>
        {
            _Bus.UnSubscribeFromAll("c");
            _Bus.UnSubscribe<int>("a");
            Listen("a");
            Listen("d");
            Listen("e");
            _Bus.UnSubscribeFromAll("e");
        });
        Listen("b");
        Listen("c");

        Assert.Equal("abc", Fire());
        Assert.Equal("bad", Fire());
    }

    [Fact]
    public void An_outer_delivery_keeps_its_list_when_a_nested_one_applies_changes()
    {
        Listen("a", () => _Bus.UnSubscribe<int>("a"));
        var nested = false;
        // The letters read: a and b from the outer delivery, a, b and c from the nested one, then
        // the outer c. The flag stops b from firing without end.
        Listen("b", () =>
        {
            if (nested)
                return;
            nested = true;
            _Bus.FireSignal(0);
        });
        Listen("c");

        Assert.Equal("ababcc", Fire());
        Assert.Equal("bc", Fire());
    }

    [Fact]
    public void A_subscribers_error_reaches_the_firer_after_the_waiting_changes()
    {
        Listen("a", () => _Bus.UnSubscribe<int>("b"));
        Listen("b", () => throw new IOException());
        Listen("c");

        Assert.Throws<IOException>(Fire);
        Assert.Equal("ac", Fire());
    }

    [Fact]
    public void A_waiting_change_that_fails_stops_neither_the_others_nor_later_ones()
    {
        // The second "a" is a duplicate, and its error reaches the firer after the delivery. The
        // changes behind it still take effect: b joins and a leaves.
        Listen("a", () =>
        {
            Listen("a");
            Listen("b");
            _Bus.UnSubscribe<int>("a");
        });

        Assert.Throws<ArgumentException>(Fire);
        Listen("c");
        Assert.Equal("bc", Fire());
    }

    [Fact]
    public void Buses_share_nothing_and_the_named_type_is_the_key()
    {
        _Bus.Subscribe<Exception>(_ => _Heard += "base", this);

        new SignalBus().FireSignal(new Exception());
        // The type argument is inferred as IOException here, which the subscriber to Exception
        // doesn't hear.
        _Bus.FireSignal(new IOException());
        Assert.Equal("", _Heard);
        _Bus.FireSignal<Exception>(new IOException());
        Assert.Equal("base", _Heard);
    }

    [Fact]
    public void The_trace_shows_nesting_and_subscribers()
    {
        List<SignalTrace> traced = [];
        _Bus.Trace += traced.Add;
        Listen("a", () => _Bus.FireSignal("inner"));

        Fire();
        // The outer signal comes first, so it is traced before its subscribers run.
        Assert.Equal([new(typeof(int), 0, 0, 1), new(typeof(string), "inner", 1, 0)], traced);
    }

    [Fact]
    public void Firing_allocates_nothing()
    {
        _Bus.Subscribe<Vector3>(_ => { }, this);
        Assert.Equal(0, Garbage.OfEvery(() => _Bus.FireSignal(Vector3.One)));
    }

    void Listen(string name, Action? then = null) => _Bus.Subscribe<int>(_ =>
    {
        // The letter is added before the action, so it stands even when the action throws or fires
        // again.
        _Heard += name;
        then?.Invoke();
    }, name);

    string Fire()
    {
        _Heard = "";
        _Bus.FireSignal(0);
        return _Heard;
    }
}
