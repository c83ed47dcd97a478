namespace Quill.EcsView;

/// <summary>How the views of one id are made. A view is declared by a template alone, with an <see cref="EntityView"/> on its root:
/// the last step of its path gives the id, and its folder says how its objects are kept.</summary>
public abstract class ECSEntityViewConfig(Template prefab)
{
    public int ID { get; } = ViewIds.Of(prefab.Name);
    public Template Prefab => prefab;
    public abstract Type ProcessorType { get; }

    /// <summary>One for each template in the three folders.</summary>
    public static IEnumerable<ECSEntityViewConfig> All() =>
    [
        .. Templates.In(PrefabEntityViewConfig.Folder).Select(template => new PrefabEntityViewConfig(template)),
        .. Templates.In(PrefabPoolEntityViewConfig.Folder).Select(template => new PrefabPoolEntityViewConfig(template)),
        .. Templates.In(ProjectilePoolEntityViewConfig.Folder).Select(template => new ProjectilePoolEntityViewConfig(template)),
    ];
}

/// <summary>A new object for each view, destroyed on release.</summary>
public sealed class PrefabEntityViewConfig(Template prefab) : ECSEntityViewConfig(prefab)
{
    public const string Folder = "Views/Plain/";

    public override Type ProcessorType => typeof(PrefabViewProcessor);
}

/// <summary>Objects that are kept and used again.</summary>
public sealed class PrefabPoolEntityViewConfig(Template prefab) : ECSEntityViewConfig(prefab)
{
    public const string Folder = "Views/Pooled/";

    public override Type ProcessorType => typeof(PrefabPoolViewProcessor);
}

/// <summary>Pooled objects that finish their flight before they return.</summary>
public sealed class ProjectilePoolEntityViewConfig(Template prefab) : ECSEntityViewConfig(prefab)
{
    public const string Folder = "Views/Projectiles/";

    public override Type ProcessorType => typeof(ProjectilePrefabPoolViewProcessor);
}
