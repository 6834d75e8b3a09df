namespace Engine.UI;

/// <summary>How large a rectangle would like to be along one axis, and its share of room that is left over.</summary>
public readonly record struct LayoutWish(float Min, float Preferred, float Flexible)
{
    /// <summary>
    /// What the layout elements on an object ask for along an axis (0 x, 1 y). For each of the three numbers the
    /// highest priority with a wish counts, and among equals the largest wish.
    /// </summary>
    public static LayoutWish Of(RectTransform rect, int axis)
    {
        float min = Ask(rect, axis == 0 ? static e => e.MinWidth : static e => e.MinHeight);
        float preferred = Ask(rect, axis == 0 ? static e => e.PreferredWidth : static e => e.PreferredHeight);
        float flexible = Ask(rect, axis == 0 ? static e => e.FlexibleWidth : static e => e.FlexibleHeight);
        return new LayoutWish(min, Math.Max(min, preferred), flexible);
    }

    private static float Ask(RectTransform rect, Func<ILayoutElement, float> wishOf)
    {
        float wish = 0;
        int priority = int.MinValue;

        // From the last one: what overrules a text mostly follows it, and a text is measured when it is asked.
        List<Component> components = rect.GameObject.ComponentList;
        for (int i = components.Count - 1; i >= 0; i--)
        {
            if (components[i] is not (ILayoutElement element and Behaviour { IsActiveAndEnabled: true }) || element.LayoutPriority < priority)
                continue;
            float value = wishOf(element);
            if (!(value >= 0))
                continue;
            wish = element.LayoutPriority > priority ? value : Math.Max(wish, value);
            priority = element.LayoutPriority;
        }
        return wish;
    }
}
