using System.Text;

namespace Quill.CodeGeneration;

/// <summary>The base of tools that write the source file of one class.</summary>
public abstract class CodeGenerator
{
    public abstract string? Namespace { get; }
    public abstract string ClassName { get; }
    public abstract string? Inherits { get; }

    /// <summary>The folder, with its closing slash.</summary>
    public abstract string GenerationPath { get; }

    /// <summary>Those that the file uses.</summary>
    public virtual string[]? Namespaces => null;
    public virtual bool Abstract => false;

    /// <summary>Replaces the file if there is one.</summary>
    public virtual void Generate()
    {
        var text = new StringBuilder();
        foreach (var used in Namespaces ?? [])
            text.AppendLine($"using {used};");
        if (text.Length > 0)
            text.AppendLine();

        var hasNamespace = !string.IsNullOrEmpty(Namespace);
        if (hasNamespace)
            text.AppendLine($"namespace {Namespace} {{");

        var baseList = string.IsNullOrEmpty(Inherits) ? "" : " : " + Inherits;
        text.AppendLine(GetAttributes());
        text.AppendLine($"public {(Abstract ? "abstract" : "")} class {ClassName}{baseList} {{");
        text.AppendLine(GetBody());
        text.Append(hasNamespace ? "}}" : "}");
        SafeFile.WriteBytes($"{GenerationPath}{ClassName}.cs", Encoding.UTF8.GetBytes(text.ToString()));
    }

    protected virtual string GetBody() => "";
    protected virtual string GetAttributes() => "";
}
