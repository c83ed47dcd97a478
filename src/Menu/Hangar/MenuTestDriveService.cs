using Quill.Signals;
using Zeph.Bundles;
using Zeph.Contexts;

namespace Zeph.Hangar;

/// <summary>The menu's part of a test drive: loads the map before, and shows the tested ship again afterwards.</summary>
public sealed class MenuTestDriveService
{
    [Dependency] readonly MenuBundleLoadService _MenuBundleLoadService = null!;
    [Dependency] readonly TestDriveService _TestDriveService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    public void StartTestDrive(string shipModelId) =>
        _MenuBundleLoadService.LoadBundle(GameStartService.TestDriveMap, () => _TestDriveService.StartTestDrive(shipModelId));

    public void OnLoad()
    {
        if (_TestDriveService.TestingShipModel is { Length: > 0 } model)
            _SignalBus.FireSignal(new ChooseShopShipSignal(model, AddToHistory: true, ForceShow: true));
    }
}
