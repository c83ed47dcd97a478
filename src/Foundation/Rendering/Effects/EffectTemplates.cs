/*
 * Lists the shipped recipe files, reads each and yields a template for every one that loads and is
 * not driven by its own class. Enumerating the family reads the files, while the scene object is
 * assembled only when a template's delegate runs, from the recipe it captured.
 */
using Quill.Rendering.Effects;

namespace Zeph.Rendering.Effects;

/// <summary>Turns every recipe into a template of the effect library, under the name of its file.</summary>
static class EffectTemplates
{
    [TemplateFamily(VisualEffectService.Folder + "/")]
    static IEnumerable<Template> All() => ContentFiles.Shipped.List(EffectRecipe.Folder).Select(Read).OfType<EffectRecipe>()
        .Where(recipe => !recipe.Driven)
        .Select(recipe => new Template($"{VisualEffectService.Folder}/{recipe.AssetName}", () => Build(recipe)));

    /// <summary>A broken file only disables its own effect.</summary>
    static EffectRecipe? Read(string path)
    {
        try
        {
            return ContentFiles.Shipped.Read<EffectRecipe>(path);
        }
        catch (ContentException exception)
        {
            Log.Error(exception.Message);
            return null;
        }
    }

    static SceneObject Build(EffectRecipe recipe)
    {
        // Inactive during assembly, so that enabling, which scales the layers and splashes foam,
        // waits for activation.
        var root = new SceneObject(recipe.AssetName) { Active = false };
        var controller = root.Add<AttachmentController>();
        // Must precede the flotsam lookup, which throws for a layer not yet built.
        var layers = root.Add(new EffectLayers(recipe)).Build();
        if (recipe.Layers.FirstOrDefault(layer => layer.Floats) is { } flotsam)
            root.Add(new AttachOceanTransform { _ParticleSystem = layers[flotsam.Name] });
        // A stopped trail waits for its longest-lived particles: maximum lives of 2 and 5 give 5
        // seconds.
        root.Add(recipe.Run == EffectRun.WhileAttached
            ? new ParticleTrailEffect { Controller = controller, AfterLifeTime = recipe.Layers.Max(layer => layer.Life.Y) }
            : new AttachedParticleEffect { Controller = controller });
        root.Add<StopPlayOnWorldDispose>();
        if (recipe.Distance is { } distance)
            root.Add(new DistanceVFXFilterView { Distance = distance });
        if (recipe.Dazzle > 0)
            VolumeDampingEffect.AddTo(root, recipe.Dazzle);
        // Empties the filter list, so it also overrides a distance set above.
        if (recipe.IgnoresFilters)
            root.Add<IgnoreFiltersView>();
        return root;
    }
}
