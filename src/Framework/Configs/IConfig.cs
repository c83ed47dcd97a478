namespace Quill.Configs;

/// <summary>A designer's record, such as a ship, a weapon or a map.</summary>
public interface IConfig
{
    /// <summary>Unique among the records of its kind.</summary>
    string Id { get; }
}
