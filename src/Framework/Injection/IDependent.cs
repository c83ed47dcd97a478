namespace VantorDI;

/// <summary>An object that is notified when its dependency fields have been filled.</summary>
public interface IDependent
{
    /// <summary>
    /// Called once for every class in the hierarchy that has this interface, so subscribe to signals in <c>Load</c>, not here.
    /// </summary>
    void OnInjected();
}
