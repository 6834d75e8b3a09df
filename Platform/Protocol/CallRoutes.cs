namespace Tulk;

/// <summary>
/// Which side serves a <see cref="MethodSigCS"/> call. The native bridge sends the engine's own calls to the engine's
/// binding entry point and all others to the host.
/// </summary>
public static class CallRoutes
{
    // First and last id of each run that the engine serves, ascending.
    private static ReadOnlySpan<short> EngineRuns =>
    [
        82, 86, 88, 103, 105, 105, 107, 114, 116, 126, 128, 135, 138, 140, // Asset_Shader_
        144, 150, 156, 161, 167, 178, 181, 189, 191, 216, // Asset_Material_
        219, 295, // Asset_Mesh_
        483, 489, 492, 508, 510, 512, // MaterialPropertyBlock_
        513, 513, 518, 548, // Transform_
        557, 558, 563, 606, 609, 610, // Input_
        619, 619, // Gyroscope_
        641, 658, 660, 663, // RectTransform_
        820, 824, // Text_
        1336, 1336, // VertexHelper_
        1489, 1504, 1507, 1517, // Camera_
        1882, 1920, 1923, 1936, 1943, 1947, 1950, 1951, // Physics_
        1972, 1999, 2001, 2005, 2007, 2027, 2029, 2033, 2035, 2073, 2077, 2078, 2081, 2094, 2096, 2104, // Animator_
        2106, 2106, 2109, 2116, // Animation_
        2383, 2384, // Graphics_
        2465, 2465, // Gizmos_
    ];

    private static readonly bool[] s_ServedByEngine = BuildTable();

    /// <summary>False for every number that is no id: such calls reach the host, which reports them.</summary>
    public static bool IsServedByEngine(int id) => (uint)id < (uint)s_ServedByEngine.Length && s_ServedByEngine[id];

    private static bool[] BuildTable()
    {
        var table = new bool[(int)MethodSigCS.Count];
        for (int i = 0; i < EngineRuns.Length; i += 2)
            table.AsSpan(EngineRuns[i]..(EngineRuns[i + 1] + 1)).Fill(true);

        return table;
    }
}
