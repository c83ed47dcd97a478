using Quill.EcsView;
using Zeph.Items;
using Zeph.Items.Records;

namespace Zeph.Presentation.Prefabs;

/// <summary>Links items to the templates of their views.</summary>
static class ViewItems
{
    static readonly Lazy<Dictionary<int, Item>> _ByViewId =
        new(() => ItemCatalogue.Shipped.Items.ToDictionary(item => ViewIds.Of(item.Id)));

    public static T? Find<T>(int viewId) where T : Item => _ByViewId.Value.GetValueOrDefault(viewId) as T;

    /// <summary>The template of a view. Its parts are updated in the order in which they are added.</summary>
    public static Template View(string folder, string name, Action<SceneObject> fill) => new(folder + name, () =>
    {
        var root = new SceneObject(name);
        root.Add<EntityView>();
        root.Add(new VFXRoot { Root = root });
        fill(root);
        return root;
    });
}
