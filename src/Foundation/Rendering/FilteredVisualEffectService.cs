using Quill.VisualEffects;

namespace Zeph.Rendering;

/// <summary>Plays only the effects that are worth seeing.</summary>
[NotBuilt]
public sealed class FilteredVisualEffectService
{
    public VisualEffect? GetEffect(string name, Vector3 position) => null;
}
