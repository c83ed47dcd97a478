namespace Quill.Services;

/// <summary>A service that has work to do once it is injected, such as subscribing to signals.</summary>
public interface ILoadableService
{
    void Load();
}

/// <summary>A service that must release something when the container that returned it is disposed.</summary>
public interface IUnloadableService
{
    void Unload();
}
