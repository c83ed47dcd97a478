using Quill.Rendering.Effects;
using Quill.Toolbox;
using Vantor.Drawing.Effects;
using Vantor.Drawing.Outdoors;
using VantorDI;
using Zeph.Rendering.Effects;

namespace Zeph.Tests.Rendering;

public sealed class VisualEffectTests : IDisposable
{
    readonly App _App = new();
    readonly VisualEffectService _Effects = new();

    public VisualEffectTests()
    {
        var container = new Container();
        container.RegisterInstance(new SceneObjectHierarchyService());
        container.Inject(_Effects);
        _Effects.Load();
    }

    public static TheoryData<string> Names => [.. typeof(EffectNames).GetFields().Select(name => (string)name.GetRawConstantValue()!)];

    public void Dispose() => _App.Dispose();

    [Theory, MemberData(nameof(Names))]
    public void Every_named_effect_emits_in_all_its_layers_and_ends_once_it_is_stopped(string name)
    {
        var target = new SceneObject("Target").Transform;
        target.Position = new Vector3(0, name == EffectNames.Bubbles ? -5 : 1, 0);
        var effect = _Effects.PlayOn(name, target);
        var silent = effect.Object.FindAll<ParticleSystem>(Scope.Descendants);
        silent.ForEach(system => system.MaxCount = 1000);
        for (int frame = 0; frame < 60; frame++)
        {
            target.Position += Vector3.UnitZ * 0.1f;
            _App.Step();
            silent.RemoveAll(system => system.Count > 0);
        }

        Assert.Empty(silent);
        effect.Stop();
        Assert.True(_App.RunUntil(() => !effect.Playing, limitSeconds: 20));
    }

    [Fact]
    public void A_splash_rises_from_the_deepest_trough_of_a_storm()
    {
        float depth = Mood.Load("storm").Waves.Sum(wave => wave.Amplitude);
        var splash = _Effects.PlayAt(EffectNames.WaterColumn, new Vector3(0, -depth, 0));
        var jets = splash.Object.Find<ParticleSystem>(Scope.Descendants)!;
        jets.MaxCount = 1000;
        _App.RunFor(0.1f);
        Assert.True(jets.Count > 0);
    }

    [Fact]
    public void An_effect_is_reused_only_after_it_has_played_and_forgets_its_scale_and_callbacks()
    {
        var first = _Effects.PlayAt(EffectNames.Explosion, Vector3.One, scale: 3);
        int completions = 0;
        first.OnComplete += _ => completions++;
        Assert.NotSame(first, _Effects.GetEffect(EffectNames.Explosion));
        _App.RunUntil(() => !first.Playing);

        Assert.Same(first, _Effects.GetEffect(EffectNames.Explosion));
        Assert.Equal(Vector3.One, first.Transform.LocalScale);
        first.Play();
        _App.RunUntil(() => !first.Playing);
        Assert.Equal(1, completions);
    }

    [Fact]
    public void Playing_twice_and_unknown_names_are_errors()
    {
        using var log = new StrictLog();
        _Effects.PlayAt(EffectNames.Fire, Vector3.Zero).Play();

        Assert.Contains("is already playing!", Assert.Single(log.Errors).ToString());
        Assert.Contains("'Confetti'", Assert.Throws<PlainException>(() => _Effects.GetEffect("Confetti")).Message);
    }

    [Fact]
    public void A_trail_follows_its_target_and_goes_back_to_its_pool_some_time_after_the_target_is_destroyed()
    {
        var missile = new SceneObject("Missile");
        var trail = _Effects.PlayOn(EffectNames.MissileTrail, missile.Transform);
        missile.Transform.Position = new Vector3(3, 4, 5);
        _App.RunFor(10);
        Assert.Equal(missile.Transform.Position, trail.Transform.Position);

        missile.Destroy();
        _App.RunFor(2);
        Assert.True(trail.Playing);
        _App.RunFor(4);
        Assert.Same(trail, _Effects.GetEffect(EffectNames.MissileTrail));
    }

    [Fact]
    public void A_fire_goes_out_when_what_it_follows_is_destroyed()
    {
        var ship = new SceneObject("Ship");
        var fire = _Effects.PlayOn(EffectNames.Fire, ship.Transform);
        _App.RunFor(2);
        Assert.True(fire.Playing);

        ship.Destroy();
        Assert.True(_App.RunUntil(() => !fire.Playing, limitSeconds: 20));
    }

    [Fact]
    public void An_effect_that_was_made_a_child_returns_to_its_old_parent()
    {
        var deck = new SceneObject("Deck");
        var fire = _Effects.GetEffect<AttachedParticleEffect>(EffectNames.Fire);
        var pool = fire.Object.Parent;
        fire.Controller.SetTarget(deck.Transform, Vector3.UnitY, setParent: true, ignoreRotation: true);
        fire.Play();
        Assert.Equal((deck, Vector3.UnitY), (fire.Object.Parent, fire.Transform.LocalPosition));

        fire.Stop();
        _App.RunUntil(() => !fire.Playing);
        Assert.Same(pool, fire.Object.Parent);
    }
}
