using Quill.Composition;

namespace Zeph.Contexts;

/// <summary>Makes the contexts for whoever wants to go there: their lists name every project, so they stand above all of them.</summary>
public interface IContextFactory
{
    CompositionRootContext CreateMenuContext();

    CompositionRootContext CreateStartShipContext();

    /// <exception cref="ArgumentException">The mode is neither a team battle nor a test drive.</exception>
    CompositionRootContext CreateGameContext(GameStartParameters parameters);
}
