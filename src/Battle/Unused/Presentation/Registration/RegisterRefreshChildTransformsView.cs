/*
 * Passes its own list instance to the nearest view found above, if any.
 */
namespace Zeph.Presentation.Registration;

[UnusedByGame]
public sealed class RegisterRefreshChildTransformsView : ModelRegistration
{
    public required List<Transform> _ChildViews;

    protected override void OnCreated() => FindAbove<RefreshChildTransformsView>()?.ChildViews = _ChildViews;
}
