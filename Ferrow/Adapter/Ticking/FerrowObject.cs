using Engine;

namespace Ferrow;

/// <summary>Is ticked every frame once it was added to the <see cref="FerrowManager"/>, and may time out. Main thread.</summary>
public class FerrowObject
{
    private static int _id = 1;

    private readonly bool _removable;
    private float _updateTimeLeft;

    /// <summary>Never times out.</summary>
    public FerrowObject()
    {
    }

    /// <summary>Times out, and leaves the manager, after so many seconds of ticks.</summary>
    public FerrowObject(float updateTime)
    {
        _updateTimeLeft = updateTime;
        _removable = true;
    }

    public int ID { get; set; } = _id++;

    public void Tick()
    {
        float deltaTime = Time.DeltaTime;
        OnUpdate(deltaTime);
        if (!_removable || !(_updateTimeLeft > 0))
            return;
        _updateTimeLeft -= deltaTime;
        if (_updateTimeLeft > 0)
            return;
        try
        {
            OnTimeOut();
        }
        finally
        {
            FerrowManager manager = FerrowManager.Instance;
            if (manager != null)
                manager.RemoveObject(this);
        }
    }

    public virtual void OnUpdate(float deltaTime)
    {
    }

    public virtual void OnTimeOut()
    {
    }

    public virtual void OnPauseStatus(bool pauseStatus)
    {
    }

    public virtual void OnAppQuit()
    {
    }

    public virtual void OnHostDisabled()
    {
    }
}
