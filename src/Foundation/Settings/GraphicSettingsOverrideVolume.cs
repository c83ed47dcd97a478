/*
 * Keeps a post-processing volume in step with the graphics settings. The template builds the
 * object together with its volume; on its first frame the component applies the current settings,
 * and then applies new ones with each signal until it is destroyed. Each time the whole set of
 * effects is replaced, so nothing of earlier settings remains.
 */
using Quill.Signals;
using Vantor.Drawing;
using Zeph.Signals;

namespace Zeph.Settings;

/// <summary>Removes the effects that the graphics level switches off. Tone mapping stays, because it makes the light visible.</summary>
public sealed class GraphicSettingsOverrideVolume : Component
{
    /// <summary>Above the weather, but below effects that inform the player, such as the view under water.</summary>
    const int Priority = -50;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly GraphicsService _GraphicsService = null!;

    public required PostVolume Volume { get; init; }

    protected override void OnFirstFrame()
    {
        _SignalBus.Subscribe<ApplyGraphicsSettingsSignal>(signal => Apply(signal.Data), this);
        // Applies the settings already in force, without waiting for a signal.
        Apply(_GraphicsService.GetCurrentGraphicsSettingsData());
    }

    protected override void OnDestroyed() => _SignalBus?.UnSubscribeFromAll(this);

    [Template("Prefabs/GraphicSettingsOverrideVolume")]
    static SceneObject Build()
    {
        var root = new SceneObject("GraphicSettingsOverrideVolume");
        return root.Add(new GraphicSettingsOverrideVolume { Volume = root.Add(new PostVolume { Priority = Priority }) }).Object;
    }

    void Apply(GraphicsSettingsData data)
    {
        Volume.Effects = new PostEffects
        {
            Bloom = NeutralIfOff(PostprocessingModules.Bloom, neutral: 0),
            Vignette = NeutralIfOff(PostprocessingModules.Vignette, neutral: 0),
            Saturation = NeutralIfOff(PostprocessingModules.ColorAdjustments, neutral: 1),
            Contrast = NeutralIfOff(PostprocessingModules.ColorAdjustments, neutral: 1),
            ColorFringe = NeutralIfOff(PostprocessingModules.ChromaticAberration, neutral: 0),
        };

        // Null overrides nothing, while a number forces the effect to its neutral value: without
        // the ColorAdjustments flag, saturation and contrast both become 1.
        float? NeutralIfOff(PostprocessingModules module, float neutral) =>
            data.PostprocessingModuleStates.HasFlag(module) ? null : neutral;
    }
}
