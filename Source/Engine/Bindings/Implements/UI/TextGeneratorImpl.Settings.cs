/*
 * Carries text layout settings between the engine's `TextGenerationSettings` and the call memory
 * as a bare run of values. `Write` and `Read` list the same fields in the same order, and that
 * order is the format, so a field added, dropped or moved in one must change in the other too.
 * `Read` relies on C# running object initializers from top to bottom.
 */
using System.Numerics;
using Engine;

namespace Tulk.Impl;

public static partial class TextGeneratorImpl
{
    /// <summary>How a text is laid out, as it crosses. Letters outside the area are never generated.</summary>
    public struct TextGenerationSettingsData : IStreamWR
    {
        /// <summary>
        /// Stays default until `Read` replaces it whole, which is why the populate calls pass the
        /// struct by ref.
        /// </summary>
        private TextGenerationSettings _source;

        public static implicit operator TextGenerationSettingsData(TextGenerationSettings source) => new() { _source = source };

        /// <summary>
        /// Lets the populate calls hand what they have read straight to the generator.
        /// </summary>
        public static implicit operator TextGenerationSettings(TextGenerationSettingsData data) => data._source;

        /// <summary>The font must have its twin by now: asking for one here would break the message.</summary>
        public readonly void Write(MemoryStore store)
        {
            // The font differs by direction: its twin's pointer goes out, but `Read` expects a
            // handle.
            store.Write(_source.Font.ToNativePointer());
            store.Write(_source.Color);
            store.Write(_source.FontSize);
            store.Write(_source.ScaleFactor);
            // Both limits are ints, so swapping them on one side would raise no type error.
            store.Write(_source.BestFitMinSize);
            store.Write(_source.BestFitMaxSize);
            store.Write(_source.LineSpacing);
            store.Write(_source.FontStyle);
            store.Write(_source.RichText);
            store.Write(_source.Anchor);
            store.Write(_source.AlignByGeometry);
            store.Write(_source.BestFit);
            store.Write(_source.UpdateBounds);
            store.Write(_source.HorizontalOverflow);
            store.Write(_source.VerticalOverflow);
            // Extents come before pivot; both are read as `Vector2`, so only their order tells
            // them apart.
            store.Write(_source.Extents);
            store.Write(_source.Pivot);
        }

        /// <summary>The font comes as a handle; none when that names no font.</summary>
        public void Read(MemoryStore store) => _source = new TextGenerationSettings
        {
            Font = store.ReadUnityObject<Font>(),
            Color = store.Read<Color>(),
            FontSize = store.Read<int>(),
            ScaleFactor = store.Read<float>(),
            BestFitMinSize = store.Read<int>(),
            BestFitMaxSize = store.Read<int>(),
            LineSpacing = store.Read<float>(),
            FontStyle = store.Read<FontStyle>(),
            RichText = store.Read<bool>(),
            Anchor = store.Read<TextAnchor>(),
            AlignByGeometry = store.Read<bool>(),
            BestFit = store.Read<bool>(),
            UpdateBounds = store.Read<bool>(),
            HorizontalOverflow = store.Read<HorizontalWrapMode>(),
            VerticalOverflow = store.Read<VerticalWrapMode>(),
            Extents = store.Read<Vector2>(),
            Pivot = store.Read<Vector2>(),
        };
    }
}
