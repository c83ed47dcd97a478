namespace Vantor.Entities;

/// <summary>The entity templates of one world: each is baked from its scene-object template when it is first asked for.</summary>
public sealed class Prototypes
{
    readonly World _World;
    readonly Dictionary<string, Entity> _ByPath = [];

    internal Prototypes(World world) => _World = world;

    /// <exception cref="PlainException">There is no such template, or it cannot be built or converted; the message says where.</exception>
    public Entity Get(string path) => _ByPath.TryGetValue(path, out var known) ? known : Get(Templates.Get(path));

    /// <inheritdoc cref="Get(string)"/>
    public Entity Get(Template template)
    {
        if (_ByPath.TryGetValue(template.Path, out var known))
            return known;

        var root = template.BuildDetached();
        var baker = new Baker(_World, root, prototype: true);
        var prototype = baker.EntityOf(root);

        // Registered before it is converted, since templates may refer to each other in a circle.
        _ByPath[template.Path] = prototype;
        try
        {
            baker.BakePrototype();
            return prototype;
        }
        catch
        {
            _ByPath.Remove(template.Path);
            throw;
        }
    }

    /// <summary>Bakes all templates of a folder in order of path; one that fails is logged and left out.</summary>
    public List<(string Path, Entity Prototype)> BakeAll(string folder)
    {
        List<(string, Entity)> baked = [];
        foreach (var template in Templates.In(folder))
        {
            try
            {
                baked.Add((template.Path, Get(template)));
            }
            catch (PlainException exception)
            {
                Log.Error(exception.Message);
            }
        }

        return baked;
    }
}
