/*
 * Turns XML text into a tree of ContentNode objects that know their file and line. Read opens the
 * reader and moves to the root, then ReadElement walks depth first, calling itself for each child.
 * XML errors leave as a ContentException with a line of at least 1.
 */
using System.Xml;

namespace PawBrawl.Engine.Content;

/// <summary>Reads the text of a scene, template or data file into elements.</summary>
static class XmlContent
{
    const int c_DeepestNesting = 100;
    const int c_LongestFile = 16 << 20;

    static readonly XmlReaderSettings s_Rules = new()
    {
        DtdProcessing = DtdProcessing.Prohibit,
        XmlResolver = null,
        IgnoreComments = true,
        IgnoreProcessingInstructions = true,
        IgnoreWhitespace = true,
        MaxCharactersInDocument = c_LongestFile,
    };

    public static ContentNode Read(string file, TextReader text)
    {
        try
        {
            using var reader = XmlReader.Create(text, s_Rules);
            reader.MoveToContent();
            return ReadElement(file, reader, (IXmlLineInfo)reader, 0);
        }
        catch (XmlException e) { throw new ContentException(Math.Max(1, e.LineNumber), e.Message); }
    }

    static ContentNode ReadElement(string file, XmlReader reader, IXmlLineInfo place, int depth)
    {
        if (depth > c_DeepestNesting) throw new ContentException(place.LineNumber, $"elements nest deeper than {c_DeepestNesting}");
        var node = new ContentNode(reader.LocalName, file, place.LineNumber);
        // Asked before the attributes are visited: on an attribute the reader answers false, and
        // an empty element would then take its following siblings as children.
        bool isEmpty = reader.IsEmptyElement;
        while (reader.MoveToNextAttribute()) node.Attributes.Add(new ContentAttribute(reader.LocalName, reader.Value, file, place.LineNumber));
        if (isEmpty) return node;
        // A child's call returns with the reader on that child's end tag, or on the empty element
        // itself, so this Read moves on to the next sibling.
        while (reader.Read() && reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType == XmlNodeType.Element) node.Children.Add(ReadElement(file, reader, place, depth + 1));
            else if (reader.NodeType is XmlNodeType.Text or XmlNodeType.CDATA) node.Text += reader.Value;
        }
        return node;
    }
}
