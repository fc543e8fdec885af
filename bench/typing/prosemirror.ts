import { plainTexts } from '@veltrane/preview/posts';
import { schema } from 'prosemirror-schema-basic';
import { EditorState } from 'prosemirror-state';
import { EditorView } from 'prosemirror-view';
import 'prosemirror-view/style/prosemirror.css';

const { doc, paragraph } = schema.nodes;
const count = Number(new URLSearchParams(location.search).get('paragraphs'));
const paragraphs = plainTexts(count).map((text) => paragraph!.create(null, schema.text(text)));

new EditorView(document.body, {
	state: EditorState.create({ schema, doc: doc!.create(null, paragraphs) }),
});
