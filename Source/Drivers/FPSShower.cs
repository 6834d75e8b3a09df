using Engine;

namespace Tulk;

/// <summary>Shows the frame rate in a corner of the screen. It needs the user interface's text, which is not there yet.</summary>
public class FPSShower : SceneComponent;
