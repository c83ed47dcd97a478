namespace TamberLib.State.Commands;

/// <summary>
/// How the game changes the player's state: <c>SharedLogicCommand.TutorialModule.CompleteTutorial(id)</c> runs the module's method at once,
/// and the change is saved at the end of the frame. The wrappers of each feature are next to its command records.
/// </summary>
public static partial class SharedLogicCommand
{
    public static CommandProcessor CommandProcessor => ContainerHolder.Container.Require<CommandProcessor>();

    static void Send<TModule>(ICommand<TModule> command) => CommandProcessor.Execute<object>(command);

    /// <param name="whenRefused">The result when commands are no longer accepted; needed where the default would read as success.</param>
    static TResult Send<TModule, TResult>(ICommand<TModule, TResult> command, TResult whenRefused = default!) =>
        CommandProcessor.Execute(command, whenRefused)!;
}
