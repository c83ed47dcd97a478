using static System.Math;
using static Zeph.SoundMaker.Blocks;

namespace Zeph.SoundMaker;

/// <summary>What a ship does to stay afloat: decoys, smoke, repairs and pumps.</summary>
public static class DamageControl
{
    /// <summary>A series of small mortars, and the sizzle of their flares.</summary>
    public static float[] Flares(uint seed)
    {
        var r = new Rng(seed);
        const double len = 3.2;
        var x = White(r, len).Bp(5200, 0.8).Env(t => Min(1, t / 0.3) * Exp(-Max(0, t - 1.2) / 0.5)).Norm(0.2);
        foreach (double at in (double[])[0, 0.07, 0.15, 0.32, 0.6, 0.89, 1.17, 1.46])
        {
            var pop = Thump(r.In(210, 270), 95, 0.015, 0.04, 0.3);
            pop.Add(White(r, 0.2).Bp(r.In(1100, 1700), 1).Decay(0.001, 0.03).Norm(), 0, 0.7);
            x.Add(pop, at, Exp(-at / 1.6));
        }

        return x;
    }

    /// <summary>A valve knocks open, and the generator blows.</summary>
    public static float[] Smoke(uint seed)
    {
        var r = new Rng(seed);
        const double len = 3.2;
        var x = White(r, len).Filter(Pass.Band, t => 1500 + 2400 * Exp(-t / 0.7), 0.6).Norm();
        x.Add(Pink(r, len).Lp(420).Norm(), 0, 0.7).Env(t => Min(1, t / 0.15) * Exp(-Max(0, t - 1.1) / 0.42));
        return x.Add(Struck(0.4, Plate(r, 240, 10, 0.07)).Norm(), 0, 0.8);
    }

    /// <summary>An extinguisher, hammers on plate and a ratchet.</summary>
    public static float[] Repair(uint seed)
    {
        var r = new Rng(seed);
        var x = White(r, 2).Bp(3400, 0.7).Decay(0.04, 0.28).Norm(0.4);
        foreach (double at in (double[])[0.15, 0.43, 0.7])
            x.Add(Struck(0.6, Plate(r, r.In(480, 540), 14, 0.11)).Norm(), at, r.In(0.7, 1));
        for (int click = 0; click < 9; click++)
            x.Add(White(r, 0.03).Bp(2600, 3).Decay(0.0003, 0.005).Norm(), 1.02 + 0.045 * click, 0.45);
        return x;
    }

    /// <summary>Water rushes into a steel room, and a pump beats against it.</summary>
    public static float[] Flood(uint seed)
    {
        var r = new Rng(seed);
        const double len = 4, strokesASecond = 2.5;
        var surge = Wander(r, len, 14);
        var x = Pink(r, len, true).Bp(520, 0.6, true).Norm().Env(t => 0.75 + 0.25 * surge(t));
        x.Add(Brown(r, len, true).Lp(150, 0.7, true).Norm().Env(t => 0.55 + 0.45 * Sin(2 * PI * strokesASecond * t)), 0, 0.7);
        return x.Scatter(r, t => 55 + 25 * surge(t), _ => Bubble(r.Log(3, 14), r.In(0, 0.06)), _ => 0.3 * r.Uni(), ring: true);
    }
}
