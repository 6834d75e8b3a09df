namespace Ferrow;

/// <summary>One object of a class for the whole process, made on first use with its constructor, public or not. Any thread.</summary>
public abstract class ServiceSingleton<T> where T : class
{
    private static readonly Lock Creation = new();
    private static volatile T? _instance;

    public static T instance
    {
        get
        {
            if (_instance is { } made)
                return made;
            lock (Creation)
            {
                LogUtils.D("Create Tamber Service Singleton:", typeof(T).Name);
                return _instance ??= (T)Activator.CreateInstance(typeof(T), nonPublic: true)!;
            }
        }
    }
}
