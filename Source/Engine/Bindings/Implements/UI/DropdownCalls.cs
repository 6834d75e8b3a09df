/*
 * Carries dropdown options between script and engine in both directions, with TText choosing the
 * dropdown type. On the way out, each option becomes a record that already holds its sprite's
 * twin, and the whole array is the answer. On the way in, the dropdown is read first, then the
 * list, and Take turns the items into options that replace or extend the present ones. Records put
 * the sprite before the text in both directions, so Write and Read must change together.
 */
using Engine;
using Engine.UI;

namespace Tulk.Impl;

/// <summary>An option of a dropdown on its way: the sprite, as a twin to the script and as a handle from it, then the text.</summary>
public abstract class DropdownOptionRecord : IStreamWR
{
    /// <summary>
    /// Set by ReferTo on the way out; on the way in, Source makes an empty option at first use,
    /// which Read then fills.
    /// </summary>
    private DropdownOption? _source;
    private LongPtr _sprite;

    internal DropdownOption Source => _source ??= new DropdownOption();

    /// <summary>Makes the sprite's twin, which calls the script: so before the answer is begun.</summary>
    internal void ReferTo(DropdownOption option) => (_source, _sprite) = (option, option.Sprite.ToNativePointer());

    public void Write(MemoryStore store)
    {
        store.Write(_sprite);
        store.Write(Source.Text);
    }

    public void Read(MemoryStore store)
    {
        Source.Sprite = store.ReadUnityObject<Sprite>().Alive();
        Source.Text = store.ReadString();
    }
}

/// <summary>The lists of options, for the kind of dropdown that has labels of one kind. They travel without presence bits.</summary>
internal static class DropdownCalls<TText> where TText : Graphic
{
    internal static void GetOptions<TRecord>(MemoryStore store, string error) where TRecord : DropdownOptionRecord, new()
    {
        var dropdown = store.ReadUnityObject<DropdownOf<TText>>();
        if (dropdown == null)
        {
            Log.Error(error);
            return;
        }
        // ConvertAll finishes before Return begins, so no twin is made while the answer is being
        // written.
        TRecord[] records = Array.ConvertAll([.. dropdown.Options], static option =>
        {
            var record = new TRecord();
            record.ReferTo(option);
            return record;
        });
        SharedInvokeStack.Return(records, empty_marker: false);
    }

    internal static void TakeOptions<TRecord>(MemoryStore store, bool replaces) where TRecord : DropdownOptionRecord, new()
    {
        var dropdown = store.ReadUnityObject<DropdownOf<TText>>();
        TRecord?[]? records = null;
        store.Read(ref records, empty_marker: false);
        Take(dropdown, records, static record => record!.Source, replaces);
    }

    internal static void AddTexts(MemoryStore store)
    {
        var dropdown = store.ReadUnityObject<DropdownOf<TText>>();
        string?[]? texts = null;
        store.Read(ref texts);
        Take(dropdown, texts, static text => new DropdownOption { Text = text ?? "" }, replaces: false);
    }

    internal static void AddSprites(MemoryStore store)
    {
        var dropdown = store.ReadUnityObject<DropdownOf<TText>>();
        int[]? handles = null;
        store.Read(ref handles);
        // A handle that finds no sprite still gives an option: three handles, one of them unknown,
        // add three options.
        Take(dropdown, handles, static handle => new DropdownOption { Sprite = FindSprite(handle) }, replaces: false);
    }

    private static Sprite? FindSprite(int handle)
    {
        var wrapper = BindingObjectManager.Find<SpriteWrapper>(handle);
        return wrapper != null ? wrapper.binder as Sprite : null;
    }

    private static void Take<T>(DropdownOf<TText>? dropdown, T[]? items, Func<T, DropdownOption> toOption, bool replaces)
    {
        // Callers have already read the list, so a missing dropdown leaves no argument unread, and
        // a null list throws only when there is a dropdown.
        if (dropdown == null)
            return;
        if (items is null)
            throw new NullReferenceException("The options of a dropdown must be an array, which may be empty.");
        if (replaces)
            dropdown.Options = [.. items.Select(toOption)];
        else
            dropdown.AddOptions(items.Select(toOption));
    }
}
