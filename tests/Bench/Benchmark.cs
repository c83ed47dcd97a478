namespace Zeph.Bench;

/// <summary>Names a <see cref="Benchmark"/> for <c>./bench NAME</c>.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class BenchAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>Measures something that must stay fast.</summary>
public abstract class Benchmark
{
    /// <summary>The switches that it understands, one per line.</summary>
    public virtual string Usage => "";

    public CommandLine Switches { get; set; } = new();

    public abstract void Run(Report report);
}
