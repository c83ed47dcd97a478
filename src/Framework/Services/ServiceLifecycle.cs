namespace Quill.Services;

/// <summary>A service that has work to do once it is injected, such as subscribing to signals.</summary>
public interface ILoadableService
{
    void Load();
}

/// <summary>A service that lets go of things when the container that handed it out is disposed.</summary>
public interface IUnloadableService
{
    void Unload();
}
