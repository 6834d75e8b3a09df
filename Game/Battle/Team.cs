namespace Game.Battle;

internal enum Team
{
    Blue,
    Red,
}

internal static class Teams
{
    // Numbers of the engine's free layers. What is on a range layer meets the other team's bodies and nothing else.
    private const int BlueBodies = 8;
    private const int RedBodies = 9;
    private const int BlueRanges = 10;
    private const int RedRanges = 11;
    private const int AllLayers = 32;

    /// <summary>Blue walks to the right, red to the left.</summary>
    public static float Direction(this Team team) => team == Team.Blue ? 1 : -1;

    public static Team Other(this Team team) => team == Team.Blue ? Team.Red : Team.Blue;

    public static int BodyLayer(this Team team) => team == Team.Blue ? BlueBodies : RedBodies;

    public static int RangeLayer(this Team team) => team == Team.Blue ? BlueRanges : RedRanges;

    public static void SeparateLayers()
    {
        for (int layer = 0; layer < AllLayers; layer++)
        {
            Calls.Physics.IgnoreLayerCollision(BlueRanges, layer, layer != RedBodies);
            Calls.Physics.IgnoreLayerCollision(RedRanges, layer, layer != BlueBodies);
            Calls.Physics.IgnoreLayerCollision(BlueBodies, layer, layer != RedRanges);
            Calls.Physics.IgnoreLayerCollision(RedBodies, layer, layer != BlueRanges);
        }
    }
}
