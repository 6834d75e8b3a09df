using Game.Calls;
using Game.Screens;

namespace Game;

/// <summary>
/// Waits for the content update. The system shows a missing network and an outdated build by itself, but says nothing of
/// a list or a bundle that does not come: that is told here.
/// </summary>
internal sealed class ContentUpdate(StartScreen screen)
{
    /// <summary>Each look writes to the system's log.</summary>
    private const float SecondsBetweenLooks = 0.2f;
    private const float SecondsBetweenRequests = 3;
    private const float PatienceSeconds = 10;

    private float _sinceLook = SecondsBetweenLooks;
    private float _sinceRequest;
    private float _sinceChange;
    private bool _hasList;
    private float _progress;

    /// <summary>True once all content is there; the system has been told then.</summary>
    public bool Update(float seconds)
    {
        _sinceRequest += seconds;
        _sinceChange += seconds;
        if ((_sinceLook += seconds) < SecondsBetweenLooks)
            return false;
        _sinceLook = 0;

        (bool hadList, float before) = (_hasList, _progress);
        _hasList = _hasList || Hotfix.HasList;
        _progress = _hasList ? Hotfix.Progress : 0;
        if (_progress >= 1)
        {
            Hotfix.ReportAssetsReady();
            return true;
        }
        if (_hasList != hadList || _progress != before)
            _sinceChange = 0;
        if (!_hasList && _sinceRequest >= SecondsBetweenRequests)
        {
            _sinceRequest = 0;
            Hotfix.AskForVersion();
        }
        Show(isStuck: _sinceChange > PatienceSeconds);
        return false;
    }

    private void Show(bool isStuck)
    {
        if (!_hasList)
            screen.ShowWaiting(isStuck ? "The content server gives no update list. Still trying." : "Looking for updates");
        else
            screen.ShowProgress(isStuck ? "The update has stalled. If it does not go on, please restart the game." : "Fetching the update", _progress);
    }
}
