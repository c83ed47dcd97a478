using Quill.Composition;

namespace Zeph.Contexts;

/// <summary>
/// Creates the contexts for code that switches to them. Their lists refer to every project, so they are defined above all of them.
/// </summary>
public interface IContextFactory
{
    CompositionRootContext CreateMenuContext();

    CompositionRootContext CreateStartShipContext();

    /// <exception cref="ArgumentException">The mode is neither a team battle nor a test drive.</exception>
    CompositionRootContext CreateGameContext(GameStartParameters parameters);
}
