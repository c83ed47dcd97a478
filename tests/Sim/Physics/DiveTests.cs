/*
 * Drives one submarine by writing its Dive flag and checks the signals, focus layer and oxygen
 * that follow. The constructor launches it, subscribes to DiveSignal and runs a second, so a test
 * begins with the boat surfaced and no signal recorded. xUnit builds a new instance for each test,
 * so they share no world.
 */
using Vantor.Entities;
using Zeph.Signals;

namespace Zeph.Tests.Physics;

public sealed class DiveTests : IDisposable
{
    readonly SeaTrial _Trial = new();
    /// <summary>
    /// Holds HasDived of each signal: here false arrives for the dive and true for the rise.
    /// </summary>
    readonly List<bool> _CameUp = [];
    readonly Entity _Submarine;

    public DiveTests()
    {
        _Submarine = _Trial.Launch("undrelle");
        _Trial.Bus.Subscribe<DiveSignal>(signal => _CameUp.Add(signal.HasDived), this);
        _Trial.Run(1);
    }

    /// <summary>
    /// Returned by reference, so that writing Diving.Dive changes the component in the world and
    /// not a copy.
    /// </summary>
    ref ShipDiveData Diving => ref _Trial.World.Get<ShipDiveData>(_Submarine);
    ref OxygenData Air => ref _Trial.World.Get<OxygenData>(_Submarine);
    ref FocusLayerType Layer => ref _Trial.World.Get<FocusData>(_Submarine).FocusLayer;

    public void Dispose() => _Trial.Dispose();

    [Fact]
    public void A_dive_is_announced_under_water_and_a_rise_at_once()
    {
        // An extra flag that has to survive: diving may swap Abovewater for Underwater but must
        // leave other bits alone.
        Layer |= FocusLayerType.OverWaves;
        Diving.Dive = true;
        _Trial.Run(0.5f);
        Assert.Empty(_CameUp);
        Assert.False(Diving.Timer.Completed);

        _Trial.Run(6);
        Assert.Equal([false], _CameUp);
        Assert.Equal(FocusLayerType.Underwater | FocusLayerType.OverWaves, Layer);
        Assert.True(Diving.Timer.Completed);

        Diving.Dive = false;
        _Trial.World.Step();
        // The rise is announced after a single step, while the boat is still under water.
        Assert.Equal([false, true], _CameUp);
        Assert.True(Diving.IsUnderWater);
        _Trial.Run(8);
        Assert.Equal(FocusLayerType.Abovewater | FocusLayerType.OverWaves, Layer);
    }

    [Fact]
    public void Without_air_it_comes_up_and_stays_up_until_three_tenths_are_back()
    {
        float seconds = 0;
        // The loop ends when the simulation itself clears Dive; the limit of 100 keeps a boat that
        // never surfaces from hanging the test.
        for (Diving.Dive = true; Diving.Dive && seconds < 100; seconds += 0.5f)
            _Trial.Run(0.5f);
        Assert.InRange(seconds, Air.OxygenMax / Air.Rate, Air.OxygenMax / Air.Rate + 3);

        // Orders a new dive before each step and expects it to be revoked, until the air reaches
        // 0.3 of its maximum and the lock goes.
        for (int frame = 0; frame < 1000 && Air.CurrentOxygen < 0.3f * Air.OxygenMax; frame++)
        {
            Assert.True(_Trial.World.IsEnabled<LockDiveTag>(_Submarine));
            Diving.Dive = true;
            _Trial.World.Step();
            Assert.False(Diving.Dive);
        }

        Assert.False(_Trial.World.IsEnabled<LockDiveTag>(_Submarine));
        _Trial.Run(10);
        Assert.Equal(Air.OxygenMax, Air.CurrentOxygen);
    }
}
