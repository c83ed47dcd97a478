namespace VantorDI;

/// <summary>An object that wants to know when its dependency fields have been filled.</summary>
public interface IDependent
{
    /// <summary>Runs once for every class level that has this interface: subscribe to signals in <c>Load</c>, not here.</summary>
    void OnInjected();
}
