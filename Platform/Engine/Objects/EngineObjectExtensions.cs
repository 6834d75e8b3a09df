namespace Engine;

public static class EngineObjectExtensions
{
    /// <summary>A real null for a destroyed object, so that <c>?.</c> and <c>??</c> can follow.</summary>
    public static T? Alive<T>(this T? target) where T : EngineObject => target != null ? target : null;
}
