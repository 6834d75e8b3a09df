using Engine;

namespace SoundEngine;

/// <summary>An asset that names an event, so that many components can share the choice.</summary>
public sealed class SoundEventReference : SettingsAsset
{
    public string DisplayName = "";
}

/// <summary>A component's own choice of an event.</summary>
[Serializable]
public sealed class SoundEventField
{
    public string Name = "";
}

/// <summary>Lends its life on an emitter's object to the routines of those who are no components themselves.</summary>
public sealed class SoundTrigger : SceneComponent;
