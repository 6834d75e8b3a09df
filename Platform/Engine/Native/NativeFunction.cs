namespace Engine.Native;

/// <summary>
/// A C function of a native library, looked up when its address is first asked for and kept from then on. A missing
/// library or entry is an error there, at the call. Cast the address to the function's signature to call it.
/// </summary>
public sealed class NativeFunction(string library, string entry)
{
    private nint _address;

    public nint Address
    {
        get
        {
            nint address = _address;
            return address != 0 ? address : _address = NativeLibraries.Find(library, entry);
        }
    }
}
