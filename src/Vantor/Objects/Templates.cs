using System.Reflection;

namespace Vantor;

/// <summary>Makes a static method <c>SceneObject Build()</c> the template of a path.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class TemplateAttribute(string path) : Attribute
{
    public string Path => path;
}

/// <summary>
/// Marks a static method <c>IEnumerable&lt;Template&gt; All()</c> that yields a family of templates, such as one for each item.
/// It is called once, when something in its folder is first asked for.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TemplateFamilyAttribute(string folder) : Attribute
{
    public string Folder => folder;
}

/// <summary>All templates of the program, by path.</summary>
public static class Templates
{
    const BindingFlags StaticMethods = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Family[] _Families = Discover();

    public static Template? Find(string path)
    {
        foreach (var family in _Families)
        {
            if (path.StartsWith(family.Folder, StringComparison.Ordinal) && family.Members.Value.TryGetValue(path, out var template))
                return template;
        }

        return null;
    }

    /// <summary>A template that must exist.</summary>
    public static Template Get(string path) => Find(path) ?? throw new PlainException($"There is no template '{path}'.");

    /// <summary>The templates in a folder and below it, sorted by path; with "" all of them.</summary>
    public static IReadOnlyList<Template> In(string folder)
    {
        string prefix = folder is "" ? "" : folder.TrimEnd('/') + "/";
        return
        [
            .. _Families.Where(family => Begins(family.Folder, prefix) || Begins(prefix, family.Folder))
                .SelectMany(family => family.Members.Value.Values)
                .Where(template => Begins(template.Path, prefix))
                .OrderBy(template => template.Path, StringComparer.Ordinal),
        ];

        static bool Begins(string text, string start) => text.StartsWith(start, StringComparison.Ordinal);
    }

    /// <summary>
    /// Another instance of the template whose root carries this component; returns the instance's component of the same class.
    /// </summary>
    public static T Instantiate<T>(this T original, SceneObject? parent = null) where T : Component =>
        Of(original.Object).Instantiate<T>(parent);

    static Template Of(SceneObject original) =>
        original.Template
        ?? throw new PlainException($"'{original.Path}' is not the root of a template's tree, so it cannot be made again.");

    static Family[] Discover()
    {
        List<Template> singles = [];
        List<Family> families = [];
        string layer = typeof(Templates).Assembly.GetName().Name!;
        var assemblies = GameTypes.Assemblies.Where(assembly => assembly.GetReferencedAssemblies().Any(name => name.Name == layer))
            .Append(typeof(Templates).Assembly).ToHashSet();
        var types = GameTypes.All.Where(type => assemblies.Contains(type.Assembly));
        foreach (var method in types.SelectMany(type => type.GetMethods(StaticMethods)))
        {
            if (method.ReturnType == typeof(SceneObject))
            {
                foreach (var mark in method.GetCustomAttributes<TemplateAttribute>())
                    singles.Add(new Template(mark.Path, method.CreateDelegate<Func<SceneObject>>()));
            }
            else if (method.ReturnType.IsAssignableTo(typeof(IEnumerable<Template>))
                && method.GetCustomAttribute<TemplateFamilyAttribute>() is { } mark)
            {
                families.Add(new Family(mark.Folder, method.CreateDelegate<Func<IEnumerable<Template>>>()));
            }
        }

        return [new Family("", () => singles), .. families];
    }

    sealed class Family(string folder, Func<IEnumerable<Template>> list)
    {
        public string Folder => folder;

        /// <summary>A family that failed on a broken file is listed again, so that fixing the file is enough.</summary>
        public Lazy<Dictionary<string, Template>> Members { get; } = new(() => ByPath(list()), LazyThreadSafetyMode.PublicationOnly);

        static Dictionary<string, Template> ByPath(IEnumerable<Template> templates)
        {
            Dictionary<string, Template> members = [];
            foreach (var template in templates)
            {
                if (!members.TryAdd(template.Path, template))
                    throw new PlainException($"Two templates are called '{template.Path}'.");
            }

            return members;
        }
    }
}
