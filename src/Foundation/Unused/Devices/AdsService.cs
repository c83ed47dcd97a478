namespace Quill.Devices;

/// <summary>
/// Shows a video for which the player is rewarded, one at a time. No feature uses this yet, and desktops have no such videos.
/// </summary>
[UnusedByGame]
public sealed class AdsService
{
    public const string RewardVideoId = "Rewarded_Android";

    bool _ShowInProgress;

    /// <param name="callback">Receives whether the video was watched to its end. Not called if no video was shown.</param>
    public void ShowRewardedAd(Action<bool>? callback)
    {
        var advertising = App.Current.Device.Advertising;
        if (_ShowInProgress || !advertising.IsReady(RewardVideoId))
            return;

        _ShowInProgress = true;
        var show = advertising.Show(RewardVideoId);
        show.Then(() =>
        {
            _ShowInProgress = false;
            if (show.Error is { } error)
                Log.Error($"ADS::ERROR::SHOW id: {RewardVideoId} {error.GetType().Name} - {error.Message}");
            else
                callback?.Invoke(show.Result);
        });
    }
}
