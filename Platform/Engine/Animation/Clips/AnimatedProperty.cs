using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>A float or bool of a component that a curve moves. A bool is true above one half.</summary>
internal sealed record AnimatedProperty(Type Owner, Func<EngineObject, float> Get, Action<EngineObject, float> Set)
{
    private static readonly ConcurrentDictionary<(string Class, string Path), AnimatedProperty> Known = new()
    {
        [(nameof(GameObject), "Active")] = new(
            typeof(GameObject), static o => ((GameObject)o).ActiveSelf ? 1 : 0, static (o, value) => ((GameObject)o).SetActive(value > 0.5f)),
    };

    /// <summary>For a value that is read from elsewhere until it has been set: whether that is still so.</summary>
    internal Func<EngineObject, bool>? IsUnset { get; init; }

    /// <summary>Equal names give the same object, so that clips can blend the value.</summary>
    internal static AnimatedProperty Find(string className, string path) => Known.GetOrAdd((className, path), Compile);

    private static AnimatedProperty Compile((string Class, string Path) name)
    {
        Type? owner = ContentTypes.Find(name.Class);
        if (!typeof(Component).IsAssignableFrom(owner))
            throw new InvalidDataException($"There is no component class '{name.Class}' to animate.");

        string[] members = name.Path.Split('.');
        if (members[0] == AnimatedMaterialValue.Prefix && typeof(Renderer).IsAssignableFrom(owner))
            return AnimatedMaterialValue.Describe(owner, members);

        ParameterExpression target = Expression.Parameter(typeof(EngineObject)), number = Expression.Parameter(typeof(float));
        try
        {
            // A part of a value is set in a copy, which is then put back.
            MemberExpression whole = Member(Expression.Convert(target, owner), members[0]);
            ParameterExpression copy = Expression.Variable(whole.Type);
            Expression part = members.Skip(1).Aggregate((Expression)copy, Member);
            bool isSwitch = part.Type == typeof(bool);
            Expression read = isSwitch ? Expression.Condition(part, Expression.Constant(1f), Expression.Constant(0f)) : part;
            Expression write = Expression.Assign(part, isSwitch ? Expression.GreaterThan(number, Expression.Constant(0.5f)) : number);
            Expression take = Expression.Assign(copy, whole), putBack = Expression.Assign(whole, copy);
            return new AnimatedProperty(
                owner,
                Expression.Lambda<Func<EngineObject, float>>(Expression.Block([copy], take, read), target).Compile(),
                Expression.Lambda<Action<EngineObject, float>>(Expression.Block([copy], take, write, putBack), target, number).Compile());
        }
        catch (ArgumentException error)
        {
            throw new InvalidDataException($"'{name.Path}' is no float or bool of {name.Class} that can be set.", error);
        }
    }

    private static MemberExpression Member(Expression holder, string name) =>
        holder.Type.GetMember(name, BindingFlags.Instance | BindingFlags.Public) switch
        {
            [FieldInfo field, ..] => Expression.Field(holder, field),
            [PropertyInfo { SetMethod.IsPublic: true } property, ..] => Expression.Property(holder, property),
            _ => throw new ArgumentException($"{holder.Type.Name} has no '{name}'."),
        };
}
