using Vantor.Drawing;

namespace Zeph.Models;

/// <summary>Shows a model at its object and turns its radars, rotors and screws. Without a window it never loads the model.</summary>
public sealed class ModelView : Component
{
    /// <summary>The part of a ship or boat that is lowered for a landing.</summary>
    public const string Ramp = "Ramp";

    /// <summary>The lids over the missile tubes of a submarine.</summary>
    public const string Hatches = "Hatches";

    /// <summary>The part of a gun tower that turns to where the guns aim.</summary>
    public const string Director = "Director";

    /// <summary>The most wounds that the shader can show on one body.</summary>
    public const int MaxWounds = 8;

    static readonly ShaderId _ScorchId = "_Scorch", _OpacityId = "_Opacity", _HazeId = "_Haze", _PennantId = "_Pennant";
    static readonly ShaderId _WoundsId = "_Wounds", _TearsId = "_Tears", _WoundCountId = "_WoundCount", _EmbersId = "_Embers";

    /// <summary>
    /// The share of the haze that covers ships and aircraft. With all of it, nobody could aim at one at maximum range on a misty day.
    /// </summary>
    const float HazeShare = 0.62f;

    readonly Vector4[] _Wounds = new Vector4[MaxWounds], _Tears = new Vector4[MaxWounds];
    readonly List<MeshRenderer> _Renderers = [];
    readonly List<(TurningPart Part, Transform Transform)> _Turning = [];

    int _WoundCount;
    float _Embers;
    bool _IsLoading;

    /// <summary>Raised for each part that turns, when the model appears.</summary>
    public event Action<SceneObject>? PartAppeared;

    public required Func<Model> Source { get; init; }

    /// <summary>
    /// Whether it belongs to the scenery: a worker thread loads the model, which appears some frames later, and haze hides it like the land
    /// around it.
    /// </summary>
    public bool IsScenery { get; init; }

    /// <summary>Shows nothing until <see cref="Load"/> or <see cref="Show"/> is called.</summary>
    public bool OnDemand { get; init; }

    /// <summary>The model that is shown; null until then.</summary>
    public Model? Shown { get; private set; }

    /// <summary>True unless the model is being made.</summary>
    public bool IsReady => !_IsLoading;

    /// <summary>From -1 full astern to 1 full ahead: how fast screws and fans turn.</summary>
    public float Throttle { get; set; }

    /// <summary>Nothing turns on a wreck.</summary>
    public bool IsPowered { get; set; } = true;

    /// <summary>From 0 for fresh paint to 1 for burnt all over.</summary>
    public float Scorch
    {
        get;
        set
        {
            field = value;
            foreach (var renderer in _Renderers)
                renderer.Values.Set(_ScorchId, value);
        }
    }

    /// <summary>Null for the paint of its navy.</summary>
    public CamouflagePaint? Camouflage
    {
        get;
        set
        {
            field = value;
            foreach (var renderer in _Renderers)
                CamouflagePaint.Apply(value, renderer.Values);
        }
    }

    /// <summary>The number on a ship's hull, 1 to 99. With 0 she has the default number of her type.</summary>
    public int Pennant
    {
        get;
        set
        {
            field = value;
            foreach (var renderer in _Renderers)
                renderer.Values.Set(_PennantId, value);
        }
    }

    /// <summary>Below 1 the sea shows through it, as when a ship comes into view.</summary>
    public float Opacity
    {
        get;
        set
        {
            field = value;
            _Renderers.ForEach(ApplyOpacity);
        }
    } = 1;

    /// <summary>Burns and tears the body, but not the parts that turn on it.</summary>
    /// <param name="wounds">Places in the body's own space, and the metres around each that have burnt.</param>
    /// <param name="tears">The vector along which each has torn the plates, starting at its place, and half the width of the tear.</param>
    /// <param name="embers">From 0 to 1: how strongly they still glow.</param>
    public void ShowWounds(ReadOnlySpan<Vector4> wounds, ReadOnlySpan<Vector4> tears, float embers)
    {
        wounds.CopyTo(_Wounds);
        tears.CopyTo(_Tears);
        _WoundCount = wounds.Length;
        _Embers = embers;
        if (_Renderers.Count > 0)
            ApplyWounds(_Renderers[0].Values);
    }

    /// <summary>Makes the model on a worker thread, and calls back when it is shown.</summary>
    public void Load(Func<Model> source, Action? whenShown = null)
    {
        _IsLoading = true;
        var making = App.Workers.Run(source);
        making.Then(() =>
        {
            _IsLoading = false;
            if (IsDestroyed || making.Error is not null)
                return;
            Show(making.Result);
            whenShown?.Invoke();
        });
    }

    /// <summary>Turns the steering parts of this name, such as "Rudder", to an angle from their rest.</summary>
    public void TurnPart(string name, float degrees)
    {
        foreach (var (part, transform) in _Turning)
        {
            if (part.Name == name)
                transform.LocalRotation = Rotations.AngleAxis(degrees, part.Axis);
        }
    }

    /// <summary>Extends or retracts the parts of this name, such as "Gear": 1 is fully out, 0 is hidden in the body.</summary>
    public void ExtendPart(string name, float share)
    {
        foreach (var (part, transform) in _Turning)
        {
            if (part.Name != name)
                continue;
            transform.Object.Active = share > 0;
            if (share > 0)
                transform.LocalScale = new Vector3(1, share, 1);
        }
    }

    public void Show(Model model)
    {
        Shown = model;
        model.CountView(+1);
        Draw(Object, model);
        foreach (var (part, partModel) in model.TurningParts)
        {
            var child = new SceneObject(part.Name, Object) { Layer = Object.Layer };
            child.Transform.LocalPosition = part.Pivot;
            child.Transform.LocalRotation = Rotations.AngleAxis(part.FullSpeed == 0 ? 0 : 67 * (_Turning.Count + 1), part.Axis);
            Draw(child, partModel);
            _Turning.Add((part, child.Transform));
            PartAppeared?.Invoke(child);
        }
    }

    protected override void OnCreated()
    {
        if (!App.HasScenery || OnDemand)
            return;
        if (IsScenery)
            Load(Source);
        else
            Show(Source());
    }

    protected override void OnDestroyed() => Shown?.CountView(-1);

    protected override void OnFrame()
    {
        if (!IsPowered)
            return;
        foreach (var (part, transform) in _Turning)
        {
            float speed = part.IdleSpeed + (part.FullSpeed - part.IdleSpeed) * (part.IdleSpeed > 0 ? MathF.Abs(Throttle) : Throttle);
            transform.LocalRotation = Quaternion.Normalize(
                Rotations.AngleAxis(speed * App.Clock.DeltaTime, part.Axis) * transform.LocalRotation);
        }
    }

    void ApplyWounds(ShaderValues values)
    {
        values.Set(_WoundsId, _Wounds);
        values.Set(_TearsId, _Tears);
        values.Set(_WoundCountId, _WoundCount);
        values.Set(_EmbersId, _Embers);
    }

    void ApplyOpacity(MeshRenderer renderer)
    {
        renderer.Materials[0] = Opacity < 1 ? ModelMaterials.Fading : ModelMaterials.Solid;
        renderer.Values.Set(_OpacityId, Opacity);
    }

    void Draw(SceneObject host, Model model)
    {
        var renderer = new ModelRenderer
        {
            Mesh = model.Near,
            FarMesh = model.Far,
            Materials = model.HasRailings ? [ModelMaterials.Solid, ModelMaterials.Railing] : [ModelMaterials.Solid],
        };
        renderer.Values.Set(_ScorchId, Scorch);
        renderer.Values.Set(_PennantId, Pennant);
        renderer.Values.Set(_HazeId, IsScenery ? 1 : HazeShare);
        CamouflagePaint.Apply(Camouflage, renderer.Values);
        ApplyOpacity(renderer);
        model.ApplyShade(renderer.Values);
        if (_Renderers.Count == 0)
            ApplyWounds(renderer.Values);
        _Renderers.Add(renderer);
        host.Add(renderer);
    }
}
