/*
 * Plain data carried by the lane battle's Config in minion_config, which Make leaves null, so
 * these defaults apply only once an instance is created.
 */
namespace Game.DL;

/// <summary>When the waves of minions come. Only stored.</summary>
[Serializable]
public sealed class MinionConfig
{
    public float first_refresh_time = 10;
    public float refresh_interval = 30;
    public float spawn_interval = 0.5f;
    public float boss_minion_select_time = 15;
    public MinionRefreshConfig[]? refresh_configs;
}

[Serializable]
public sealed class MinionRefreshConfig
{
    public int round;
    public int[]? config_ids;
}
