using Engine;
using Engine.Rendering;

namespace Drovan;

/// <summary>The one global volume of a kind of setting. It outlives scenes and wins over their volumes.</summary>
internal sealed class SettingVolume(string name)
{
    private const float Priority = 1000;

    private GameObject? _holder;

    internal void Create(VolumeProfile profile)
    {
        _holder = new GameObject(name);
        EngineObject.DontDestroyOnLoad(_holder);
        Volume volume = _holder.AddComponent<Volume>()!;
        (volume.Priority, volume.SharedProfile) = (Priority, profile);
    }

    /// <summary>At once: a level may replace it several times within a frame, which is then drawn with the last alone.</summary>
    internal void Remove()
    {
        if (_holder != null)
            EngineObject.DestroyImmediate(_holder);
        _holder = null;
    }
}
