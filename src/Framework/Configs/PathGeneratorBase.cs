namespace Quill.Configs;

/// <summary>Says in which folder and under which name a tool stores a record.</summary>
public class PathGeneratorBase
{
    public virtual string GeneratePath(string rootPath, IConfig config) => rootPath;

    public virtual string GenerateName(IConfig config) => config.Id;
}
