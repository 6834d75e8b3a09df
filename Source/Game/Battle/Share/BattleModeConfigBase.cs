namespace Game;

/// <summary>
/// What the settings and configs of all modes share. They are only stored, for a reader outside the system that relies on
/// the names, the order and the widths of their fields, and on those of the records in them. Each mode's own fields begin
/// with its <see cref="BattleModeType"/>.
/// </summary>
[Serializable]
public class BattleModeConfigBase
{
    public BasePoint? red_base_point;
    public BasePoint? blue_base_point;
    public TRS[]? birth_point_0;
    public TRS[]? birth_point_1;
    public float start_countdown_time;
    public float show_map_time;
    public float show_teammate_time;
    public float show_enemy_time;
    public float time_of_load_timeout;
    public float round_end_wait_time = 3;
    public float round_select_hero_time = 10;
}
