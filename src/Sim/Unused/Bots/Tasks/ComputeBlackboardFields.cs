/*
 * Reads ValueA and ValueB, combines them by Operation, stores the number in Result and ends with
 * success in the same call.
 */
using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Arithmetic on whole numbers; a division by zero gives zero.</summary>
[UnusedByGame]
public sealed class ComputeBlackboardFields : ActionTask
{
    /// <summary>
    /// Indexed by the number of an OperationMethod, so the two must keep the same order.
    /// </summary>
    static readonly string[] _Operators = [" = ", " + ", " - ", " * ", " / "];

    public enum OperationMethod { Set, Add, Subtract, Multiply, Divide }

    public required Variable<int> Result { get; init; }
    public Variable<int> ValueA { get; init; } = new(0);
    public Variable<int> ValueB { get; init; } = new(0);
    public OperationMethod Operation { get; init; }

    public override string Info => $"{Result} = {ValueA}{_Operators.ElementAtOrDefault((int)Operation)}{ValueB}";

    protected override void OnStart()
    {
        int a = ValueA.Value;
        int b = ValueB.Value;
        // Set takes ValueB and ignores ValueA. Division drops the remainder: 7 / 2 gives 3, and -7
        // / 2 gives -3.
        Result.Value = Operation switch
        {
            OperationMethod.Set => b,
            OperationMethod.Add => a + b,
            OperationMethod.Subtract => a - b,
            OperationMethod.Multiply => a * b,
            OperationMethod.Divide => b == 0 ? 0 : a / b,
            _ => a,
        };
        End(true);
    }
}
