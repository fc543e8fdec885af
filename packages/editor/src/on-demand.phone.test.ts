import { bundled, expect, modulesRun, open, paragraphs, scenario } from '@veltrane/phone';
import type * as Editor from './on-demand';

const FOR_BROWSERS =
	/(editor\/src\/media-upload|store\/actions\/save|save-notices|meta-box-page|post-template)\.ts$/;

scenario('loads what only a browser calls at the first call, not at the start', async () => {
	const loaded = () => modulesRun.map(({ file }) => file).filter((file) => FOR_BROWSERS.test(file));
	await open(paragraphs('One'));
	expect(loaded()).toEqual([]);
	const { mediaUpload } = bundled<typeof Editor>('packages/editor/src/on-demand.ts');
	await mediaUpload({ filesList: [], onFileChange() {} });
	expect(loaded().length).toBe(1);
});
