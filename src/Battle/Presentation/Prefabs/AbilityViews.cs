/*
 * Declares the templates for smoke screens, fires and leaks, all in one folder. The smoke's shape
 * sits on a child object and is handed to SmokeView, while the other two need a single component
 * on the root.
 */
using Quill.EcsView;
using Zeph.Presentation.SmokeScreens;
using Zeph.Presentation.StatusEffects;

namespace Zeph.Presentation.Prefabs;

/// <summary>The views of smoke screens, fires and leaks.</summary>
static class AbilityViews
{
    const string Plain = PrefabEntityViewConfig.Folder;

    [TemplateFamily(Plain)]
    static IEnumerable<Template> All() =>
    [
        ViewItems.View(Plain, "SmokeScreen", root =>
            root.Add(new SmokeView { _SmokeShapeView = new SceneObject("Shape", root).Add<SmokeShapeView>() })),
        ViewItems.View(Plain, "FireStatusEffect", root => root.Add<FireStatusEffectView>()),
        ViewItems.View(Plain, "SinkStatusEffect", root => root.Add<SinkStatusEffectView>()),
    ];
}
