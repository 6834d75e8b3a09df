/*
 * Base of the panel's lines: it holds the caption, the skin and a link to a variable through a
 * getter and a setter. BindTo stores the link and then calls OnBound, where subclasses read the
 * variable and fill their controls; user input comes back through Value. A skin is applied through
 * OnSkinChanged, which overrides extend by calling the base first.
 */
using System.Reflection;
using Engine;
using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>A line of the panel with a caption, which can stand for a variable.</summary>
public class RuntimeField : SceneComponent
{
    public LayoutElement? layoutElement;
    public Text? variableNameText;
    public Graphic? variableNameMask;

    /// <summary>Only stored.</summary>
    public RectTransform? visibleArea;

    private UISkin? m_skin;
    /// <summary>
    /// Goes with m_skin to UISkin.Take, whose answer decides whether OnSkinChanged runs.
    /// </summary>
    private int m_skinVersion;
    private Type? m_boundVariableType;
    private object? m_value;
    private Func<object?>? getter;
    private Action<object?>? setter;

    public UISkin? Skin
    {
        get => m_skin;
        set
        {
            if (UISkin.Take(value, ref m_skin, ref m_skinVersion))
                OnSkinChanged(value!);
        }
    }

    /// <summary>What the variable's setter refuses is not taken.</summary>
    public object? Value
    {
        get => m_value;
        set
        {
            try
            {
                // The setter runs before the value is stored, so an exception leaves m_value as it
                // was. Without a setter the value is simply stored.
                setter?.Invoke(value);
                m_value = value;
            }
            catch (Exception)
            {
                // The field goes on showing what the variable has.
            }
        }
    }

    /// <summary>The caption, not the name of the object.</summary>
    public new string Name
    {
        get => NameRaw;
        set => NameRaw = value;
    }

    public string NameRaw
    {
        get => variableNameText != null ? variableNameText.Content : "";
        set
        {
            if (variableNameText != null)
                variableNameText.Content = value;
        }
    }

    public virtual float HeightMultiplier => 1;

    protected Type? BoundVariableType => m_boundVariableType;

    public virtual void Initialize()
    {
    }

    public virtual bool SupportsType(Type type) => true;

    public virtual bool CanBindTo(Type type, MemberInfo? variable) => true;

    /// <summary>
    /// Does not read the variable itself: m_value keeps its old content until an OnBound override
    /// calls ReadVariable, as EnumField does.
    /// </summary>
    public void BindTo(Type variableType, string variableName, Func<object?>? getter, Action<object?>? setter, MemberInfo? variable = null)
    {
        (m_boundVariableType, Name, this.getter, this.setter) = (variableType, variableName, getter, setter);
        // Comes last, because overrides rely on BoundVariableType and the getter.
        OnBound(variable);
    }

    public void Unbind()
    {
        (m_boundVariableType, getter, setter) = (null, null, null);
        OnUnbound();
    }

    /// <summary>What the variable holds now; none without a getter.</summary>
    protected object? ReadVariable() => m_value = getter?.Invoke();

    protected virtual void OnSkinChanged(UISkin skin)
    {
        layoutElement.SetHeight(skin.LineHeight * HeightMultiplier);
        variableNameText.SetSkinText(skin);
        variableNameMask.Paint(skin.BackgroundColor);
    }

    protected virtual void OnBound(MemberInfo? variable)
    {
    }

    /// <summary>
    /// An override that leaves out the base call keeps the last value alive.
    /// </summary>
    protected virtual void OnUnbound() => m_value = null;
}
