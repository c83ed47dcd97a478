using Quill.Toolbox;
using Vantor.Interface;

namespace TamberLib.Toolbox.Components;

/// <summary>Finds objects by name, and places one rectangle like another.</summary>
[UnusedByGame]
public static class ExtensionMethods
{
    /// <summary>Depth first, including inactive objects but not the object itself.</summary>
    public static SceneObject? FindInChildren(this SceneObject sceneObject, string name) =>
        sceneObject.Tree().Skip(1).FirstOrDefault(below => below.Name == name);

    public static Transform? FindInChildren(this Transform transform, string name) => transform.Object.FindInChildren(name)?.Transform;

    public static string FullPath(this Transform transform) => transform.Object.Path;

    /// <summary>Takes the position of the other rectangle, under its parent.</summary>
    public static void CopyFromRectTransform(this RectTransform self, RectTransform source)
    {
        self.Object.SetParent(source.Object.Parent);
        self.AnchorMin = source.AnchorMin;
        self.AnchorMax = source.AnchorMax;
        self.Pivot = source.Pivot;
        self.SizeDelta = source.SizeDelta;
        self.AnchoredPosition = source.AnchoredPosition;
        self.LocalPosition = self.LocalPosition.WithZ(source.LocalPosition.Z);
    }
}

/// <summary>Finds an object's components by interface, starting from any kind of scene element.</summary>
[UnusedByGame]
public static class VantorObjectExtension
{
    public static T? GetInterface<T>(this SceneObject sceneObject) where T : class => sceneObject.Get<T>();
    public static T? GetInterface<T>(this Component component) where T : class => component.Object.Get<T>();
    public static T? GetInterface<T>(this Transform transform) where T : class => transform.Object.Get<T>();

    public static IEnumerable<T> GetInterfaces<T>(this SceneObject sceneObject) where T : class => sceneObject.FindAll<T>();
    public static IEnumerable<T> GetInterfaces<T>(this Component component) where T : class => component.Object.FindAll<T>();
    public static IEnumerable<T> GetInterfaces<T>(this Transform transform) where T : class => transform.Object.FindAll<T>();
}

/// <summary>The state of an object.</summary>
[UnusedByGame]
public static class SceneObjectExtensions
{
    /// <summary>Whether the object and all its ancestors are active.</summary>
    public static bool GetActive(this SceneObject sceneObject) => sceneObject.ActiveInHierarchy;
}

/// <summary>Helpers for layers and layer masks.</summary>
[UnusedByGame]
public static class LayerUtils
{
    public static bool IsIntersect(int layerMask, int layer) => VantorUtils.Contains(layerMask, layer);

    public static void ChangeLayersRecursively(this SceneObject sceneObject, int layer) => sceneObject.SetLayerOfTree(layer);

    public static void ChangeLayersRecursively(this Transform transform, int layer) => transform.Object.SetLayerOfTree(layer);

    public static void ChangeLayersRecursively(this SceneObject sceneObject, string layerName) =>
        sceneObject.SetLayerOfTree(LayerTable.NumberOf(layerName));

    public static void ChangeLayersRecursively(this Transform transform, string layerName) =>
        transform.Object.ChangeLayersRecursively(layerName);
}
