/*
 * Invokes one operation by reflection with arguments made from its parameters, and records what
 * its callbacks receive. The constructor does the whole call: Make builds an argument per
 * parameter, Named remembers which parameter a value belongs to, and Listener builds delegates
 * that write to Heard. A test then reads Returned and Heard, and passes NameOf to the description
 * of packets so that values appear as parameter names.
 */
using System.Globalization;
using System.Linq.Expressions;
using System.Reflection;
using Engine.Json;
using Ferrow;
using Tamber;

namespace Tests.Services;

/// <summary>
/// Calls an operation with arguments that can be told apart in the packet: a text is its parameter's name, and the name
/// of any other value can be asked for. Notes what the callbacks hear.
/// </summary>
internal sealed class PlayedCall : IUserCenter, IRequestPermissionCallback
{
    /// <summary>
    /// Maps the text of a value to the name of its parameter, for example "102" to the Int32
    /// parameter at position 2. It is filled while the arguments are made, before the operation
    /// runs.
    /// </summary>
    private readonly Dictionary<string, string> _names = [];

    /// <param name="text">Makes the text for a parameter's name.</param>
    public PlayedCall(object service, MethodInfo operation, Func<string, string>? text = null) =>
        Returned = operation.Invoke(service, BindingFlags.DoNotWrapExceptions, null, [.. operation.GetParameters().Select(p => Make(p, text))], null);

    public object? Returned { get; }

    /// <summary>The arguments of each run of a callback.</summary>
    public List<object?[]> Heard { get; } = [];

    /// <summary>"Name", or "Name/3" where the class has several of that name.</summary>
    public static string KeyOf(MethodInfo operation) => operation.DeclaringType!.GetMember(operation.Name).Length > 1
        ? $"{operation.Name}/{operation.GetParameters().Length}"
        : operation.Name;

    /// <summary>
    /// A value that was not registered comes back unchanged, which suits texts, since they already
    /// are their parameter's name.
    /// </summary>
    public string NameOf(string value) => _names.GetValueOrDefault(value, value);

    void IUserCenter.logoutCallback(CallbackResult ret) => Heard.Add([ret]);

    void IUserCenter.bindCallback(BindLoginResultRet ret) => Heard.Add([ret]);

    void IUserCenter.closeCallback(CallbackResult ret) => Heard.Add([ret]);

    void IRequestPermissionCallback.OnPermissionResult(PermissionRequestResult result) => Heard.Add([result]);

    void IRequestPermissionCallback.onPrivacyResult(PrivacyResult result) => Heard.Add([result]);

    /// <summary>
    /// Builds the argument for one parameter. Delegates and enumerations are handled first, because
    /// Type.GetTypeCode reports an enumeration as its underlying integer type.
    /// </summary>
    private object? Make(ParameterInfo parameter, Func<string, string>? text)
    {
        (Type type, string name) = (parameter.ParameterType, parameter.Name!);
        string Text(string plain) => text?.Invoke(plain) ?? plain;
        if (type.IsSubclassOf(typeof(Delegate)))
            return Listener(type);
        if (type.IsEnum)
            return Enum.ToObject(type, Named(2, name));
        // Numbers include the position to stay distinct, and the first Boolean is true and the
        // next false. Other types get the first listed object that fits. This instance leads the
        // list and so serves both callback interfaces, and null results if nothing fits.
        return Type.GetTypeCode(type) switch
        {
            TypeCode.String => Text(name),
            TypeCode.Boolean => Named(!_names.ContainsKey("true"), name),
            TypeCode.Int32 => Named(100 + parameter.Position, name),
            TypeCode.Int64 => Named(5_000_000_000 + parameter.Position, name),
            TypeCode.Single => Named(0.25f, name),
            TypeCode.Double => Named(2.5, name),
            _ => Array.Find<object>(
            [
                this,
                new JsonValue(name),
                new List<string> { name },
                new List<HoxServerModel>(),
                new Dictionary<string, string> { [name] = name },
                new Dictionary<string, object?> { [name] = name },
                new HoxOSSwitchData { OSType = HoxOSType.HoxOSTypeWindows, sdkOpenId = "sdkOpenId" },
                new OSSwitchData { OSType = OSType.OSTypeWindows, sdkOpenId = "sdkOpenId" },
                new HoxBindInfo { type = HoxUserType.HoxUserTypeGoogle, force = true, password = Text("password") },
                new BindInfo { force = true, password = Text("password") },
                new WebviewParameter("title", "url")
                {
                    Source = "source", Orientation = WebOrientation.Landscape, CustomsizeScreen = 2, LocationX = 3, LocationY = 4,
                    Height = 5, Width = 6, HorizontalScrollbarHidden = 7, VerticalScrollbarHidden = 8,
                },
            ], type.IsInstanceOfType),
        };
    }

    private T Named<T>(T value, string name) where T : IConvertible
    {
        // Lower case turns .NET's "True" into the "true" found in JSON, and the invariant culture
        // keeps 2.5 from becoming "2,5" on some machines.
        _names[value.ToString(CultureInfo.InvariantCulture).ToLowerInvariant()] = name;
        return value;
    }

    /// <summary>
    /// Compiles a delegate of the wanted type that boxes its arguments into one array and hands it
    /// to Heard.Add. A callback with two parameters thus adds an entry of length two. The body
    /// returns nothing, so the delegate type must return void.
    /// </summary>
    private Delegate Listener(Type type)
    {
        ParameterExpression[] parameters = [.. type.GetMethod("Invoke")!.GetParameters().Select(p => Expression.Parameter(p.ParameterType))];
        Expression all = Expression.NewArrayInit(typeof(object), parameters.Select(p => Expression.Convert(p, typeof(object))));
        Action<object?[]> note = Heard.Add;
        return Expression.Lambda(type, Expression.Invoke(Expression.Constant(note), all), parameters).Compile(preferInterpretation: true);
    }
}
