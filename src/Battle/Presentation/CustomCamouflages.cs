using Quill.Rendering.Effects;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Presentation.StatusEffects;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation;

/// <summary>The root of an ornament that comes with a camouflage. It is added to the view of the ship that wears it.</summary>
public abstract class BaseCustomCamouflage : Component
{
    protected Entity Entity { get; private set; }

    public void RegisterView(Entity entity)
    {
        Entity = entity;
        Initialize();
    }

    public abstract void OnUpdateView();

    public abstract void OnCleanUpView();

    protected abstract void Initialize();
}

/// <summary>An ornament that fits itself to any deck: an effect at some of its points, while the ship is seen and afloat.</summary>
public sealed class TestCustomCamouflage : BaseCustomCamouflage
{
    /// <summary>The length and width, together, of the deck that the effect is sized for.</summary>
    const float ReferenceArea = 20;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;
    [Dependency] readonly World _World = null!;

    readonly List<Transform> _Bones = [];
    readonly List<AttachedParticleEffect> _Playing = [];
    float _Scale;

    public required string Effect { get; init; }

    /// <summary>To starboard and ahead of the deck's middle, in halves of its width and length.</summary>
    public required IReadOnlyList<Vector2> OffsetCoeffs { get; init; }

    public override void OnUpdateView()
    {
        if (!_VisionService.IsEntityVisible(Entity) || _World.Has<DeadTag>(Entity))
            OnCleanUpView();
        else if (_Playing.Count == 0)
            _Playing.AddRange(_Bones.Select(bone => _VisualEffectService.PlayOn(Effect, bone, _Scale)));
    }

    public override void OnCleanUpView()
    {
        _Playing.ForEach(static effect => effect.Release());
        _Playing.Clear();
    }

    protected override void Initialize()
    {
        ContainerHolder.Container.Inject(this);
        if (Object.Parent?.Find<DeckSurfaceView>(Scope.Descendants, inactiveToo: true) is not { } deck)
        {
            Log.Error($"The ornament '{Object.Name}' has no deck to stand on.");
            return;
        }

        _Scale = (deck.Length + deck.Width) / ReferenceArea;
        var halfSize = new Vector2(deck.Width, deck.Length) / 2;
        foreach (var offset in OffsetCoeffs)
            _Bones.Add(Object.AddPoint("Bone", deck.Transform.LocalPosition + (offset * halfSize).AtHeight(0)));
    }

    [Template("Prefabs/Camouflages/CometTrail")]
    static SceneObject CometTrail() => new SceneObject("CometTrail")
        .Add(new TestCustomCamouflage { Effect = "CometSparks", OffsetCoeffs = [new(0, 1.1f), new(-0.7f, -1.1f), new(0.7f, -1.1f)] })
        .Object;
}
