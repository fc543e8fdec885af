import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { createBlock, getBlockType, getBlockTypes, registerBlockType } from '@veltrane/blocks';
import { dispatch, select } from '@veltrane/data';
import { apiFetch } from '@veltrane/fetch';
import { addAction, addFilter } from '@veltrane/hooks';
import { __, isRTL } from '@veltrane/i18n';
import { AppRegistry } from 'react-native';
import { beforeEach, expect, it, vi } from 'vitest';
import { registerTessaro } from './index';
import { once } from './once';

interface Root {
	unmount(): void;
}

const container = document.body.appendChild(document.createElement('div'));
let warnings: string[] = [];

/** Has the host mount the editor, and waits for what it shows. */
async function mount(initialProps: Record<string, unknown>, text: string): Promise<Root> {
	const root = AppRegistry.runApplication('tessaro', { initialProps, rootTag: container as never });
	await expect.poll(() => container.textContent).toBe(text);
	return root as unknown as Root;
}

beforeEach(() => {
	warnings = [];
	vi.spyOn(console, 'warn').mockImplementation((message: string) => void warnings.push(message));
	vi.spyOn(console, 'log').mockReturnValue(undefined);
});

it('starts in order, and blocks that were dropped once stay out at later mounts', async () => {
	const steps: unknown[] = [];
	// Requests are refused with a text once they would go to the host.
	const reachesHost = () => apiFetch({ method: 'PUT' }).catch((error: unknown) => typeof error);
	const addPlugIn = once(() => {
		addAction('native.pre-render', 'plug-in', () => steps.push('plug-in', getBlockTypes().length));
	});
	registerTessaro({
		beforeInitCallback({ locale }) {
			steps.push(`${locale}: ${__('Post')}`, reachesHost());
			addPlugIn();
		},
	});
	addAction('native.post-register-core-blocks', 'test', () =>
		steps.push(getBlockType('core/block')?.name, reachesHost()),
	);
	const noteProps = (props: object) => {
		steps.push(props);
		return props;
	};
	addFilter('native.block_editor_props', 'test', noteProps, 20);
	registerBlockType('core/block', { title: 'Pattern', category: 'reusable', attributes: {} });

	const translations = { Post: ['Beitrag'] };
	(await mount({ locale: 'de', translations, initialData: 'a' }, 'a')).unmount();
	expect(await Promise.all(steps.splice(0))).toEqual([
		'de: Beitrag',
		'object',
		'plug-in',
		1,
		undefined,
		'string',
		expect.objectContaining({ initialHtml: 'a' }),
	]);

	(await mount({ capabilities: { reusableBlock: true }, initialData: 'b' }, 'b')).unmount();
	expect(await Promise.all(steps.splice(0))).toEqual([
		'undefined: Post',
		'string',
		'plug-in',
		0,
		undefined,
		'string',
		expect.objectContaining({ initialHtml: 'b' }),
	]);
});

it('shows nothing of the post and the language of the last mount', async () => {
	await import('..');
	const arabic = { 'text direction\u0004ltr': ['rtl'], Undo: ['تراجع'] };
	const first = await mount(
		{
			locale: 'ar',
			translations: arabic,
			initialData: '<p>مرحبا <b>بكم</b></p><ul><li>a</li></ul>',
		},
		'مرحبا بكمa',
	);
	expect([__('Undo'), __('Undo', 'zephra'), isRTL()]).toEqual(['تراجع', 'تراجع', true]);
	expect(getComputedStyle(container.querySelector('[dir]')!).direction).toBe('rtl');
	first.unmount();

	registerBlockType('test/a', { title: 'A', category: 'text', attributes: {} });
	dispatch(blockEditorStore).resetBlocks([createBlock('test/a')]);
	const second = await mount({ locale: 'en', initialData: '<p>Hello</p>' }, 'Hello');
	expect([__('Undo'), __('Undo', 'zephra'), isRTL()]).toEqual(['Undo', 'Undo', false]);
	expect(select(blockEditorStore).getBlocks()).toEqual([]);
	second.unmount();
});

it('opens whatever the host leaves out or gets wrong, and says so in a line', async () => {
	(await mount({}, '')).unmount();
	expect(warnings).toEqual([]);
	const wrong = { locale: 'xx', translations: 'words', capabilities: ['words'], initialTitle: 7 };
	(await mount({ ...wrong, initialData: '<p>words<!-- vt:a {"b": --> of' }, 'words of')).unmount();
	expect(warnings).toHaveLength(4);
	expect(warnings.join()).not.toContain('words');
});
