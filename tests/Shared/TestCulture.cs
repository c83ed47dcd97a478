using System.Globalization;
using System.Runtime.CompilerServices;

namespace Vantor.Tests;

/// <summary>Tests run in the culture that the game and the servers choose for themselves, whatever language the machine speaks.</summary>
static class TestCulture
{
    [ModuleInitializer]
    internal static void Choose() =>
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
}
