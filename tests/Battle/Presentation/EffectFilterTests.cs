using Quill.VisualEffects;
using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Zeph.Presentation;
using Zeph.Presentation.VFX;
using Zeph.Rendering;

namespace Zeph.Tests.Presentation;

public sealed class EffectFilterTests : IDisposable
{
    readonly App _App = new();
    readonly ViewRange _Range = new();
    readonly Camera _Camera = new SceneObject("Camera").Add(new Camera { FieldOfView = 60 });

    VisualEffectService Effects => _Range.Get<VisualEffectService>();

    public void Dispose()
    {
        _Range.Dispose();
        _App.Dispose();
    }

    [Theory]
    [InlineData("Explosion", 0, 399, 60, true)]
    [InlineData("Explosion", 0, 401, 60, false)]
    [InlineData("Explosion", 0, 790, 30, true)]
    [InlineData("Sparks", 0, 149, 60, true)]
    [InlineData("Sparks", 0, 151, 60, false)]
    [InlineData("Explosion", 0, -20, 60, false)]
    [InlineData("Explosion", 16, 10, 60, true)]
    [InlineData("Explosion", 160, 100, 60, false)]
    [InlineData("ShipDestroy", 0, -2000, 60, true)]
    public void OnlyWhatCanBeSeenIsHandedOut(string name, float x, float z, float fieldOfView, bool passes)
    {
        _Camera.FieldOfView = fieldOfView;
        Assert.Equal(passes, _Range.Get<FilteredVisualEffectService>().GetEffect(name, new Vector3(x, 0, z)) is not null);
        Assert.DoesNotContain(_App.Stage.FindAll<VisualEffect>(), effect => effect.Playing);
    }

    [Theory]
    [InlineData(40, "Near")]
    [InlineData(200, "Far")]
    public void AMuzzleFireChoosesItsDetailAndDriftsWithItsShip(float distance, string level)
    {
        var fire = Effects.GetEffect(DrivenEffects.MuzzleFire);
        fire.Transform.Position = new Vector3(0, 0, distance);
        InheriteVelocity.Give(fire, new Vector3(10, 0, 0));
        fire.Play();
        Assert.Equal(level, Assert.Single(fire.Object.Children, child => child.Active).Name);

        _App.Step();
        _App.Step();
        Assert.True(fire.Transform.Position.X > 0);
        _App.RunFor(6);
        Assert.False(fire.Playing);
    }

    [Fact]
    public void AnAirEffectHidesOnlyAfterItHasFaded()
    {
        var host = new SceneObject("Burst");
        var burst = host.Add(new AirBurstEffect { _Particle = host.Add(new ParticleSystem { Duration = 1 }) });
        Assert.False(host.Active);

        burst.SetValue(0.5f);
        burst.SetValue(0);
        _App.RunFor(0.8f);
        burst.SetValue(0.5f);
        _App.RunFor(0.8f);
        Assert.True(host.Active);

        burst.SetValue(0);
        _App.RunFor(1.1f);
        Assert.False(host.Active);
    }

    [Fact]
    public void EveryCueNamesAnEffectOrASoundThatExists()
    {
        var cues = ViewCues.Shipped;
        object[] records =
        [
            cues.Collision, cues.Dive, cues.Wreck, .. cues.Hulls, .. cues.Weapons,
            .. cues.Weapons.SelectMany(weapon => (HitCue[])[weapon.EnemyHit, weapon.EnemyCritHit, weapon.GroundHit, weapon.WaterHit]),
        ];
        foreach (object record in records)
        {
            foreach (var property in record.GetType().GetProperties())
            {
                if (property.GetValue(record) is not string name)
                    continue;
                if (property.Name.Contains("Sfx", StringComparison.Ordinal))
                    Assert.True(_App.Sound.Table.Variants(name).Count > 0, name);
                else
                    Effects.GetEffect(name).Play();
            }
        }
    }
}
