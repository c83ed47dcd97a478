/*
 * Carries a reason as an enum beside the message, so that a catcher can tell lost commands from
 * misordered ones.
 */
namespace TamberLib.State.Modules;

/// <summary>A command that must not be applied.</summary>
public sealed class SharedLogicException(SharedLogicException.SharedLogicExceptionType type, string message) : Exception(message)
{
    public enum SharedLogicExceptionType { WRONG_COMMANDS_ORDER, LOST_COMMANDS, PROMO_CODE_ERROR }

    public SharedLogicExceptionType ExceptionType { get; set; } = type;
}
