import { paragraphs } from '@veltrane/blocks/testing/markup';
import { getBlockType } from '@veltrane/blocks';
import { once } from '@veltrane/data';
import { apiFetch } from '@veltrane/fetch';
import { addAction, addFilter } from '@veltrane/hooks';
import { installHost } from '@veltrane/host';
import { __, isRTL } from '@veltrane/i18n';
import { AppRegistry } from 'react-native';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { registerTessaro } from './index';

interface Root {
	unmount(): void;
}

const container = document.body.appendChild(document.createElement('div'));
container.style.cssText = 'position:fixed;inset:0;display:flex';
// The host accepts every request and never answers.
installHost(new Proxy({}, { get: () => () => new Promise(() => {}) }));
let warnings: string[] = [];

/** Mounts the root view as a host does, and waits until it shows the text. */
async function mount(initialProps: Record<string, unknown>, text: string): Promise<Root> {
	const root = AppRegistry.runApplication('tessaro', { initialProps, rootTag: container as never });
	await expect.element(page.getByTestId('post-title'), { timeout: 15_000 }).toBeInTheDocument();
	await expect.poll(() => container.textContent).toContain(text);
	return root as unknown as Root;
}

beforeEach(() => {
	warnings = [];
	vi.spyOn(console, 'warn').mockImplementation((message: string) => void warnings.push(message));
	vi.spyOn(console, 'log').mockReturnValue(undefined);
});

it('starts in order, and has patterns again when a later mount grants them', async () => {
	const steps: unknown[] = [];
	// The fetch handler rejects an unsupported method with a string. Without the handler, the request fails
	// with another type of error.
	const reachesHost = () => apiFetch({ method: 'PUT' }).catch((error: unknown) => typeof error);
	const addPlugIn = once(() => {
		addAction('native.pre-render', 'plug-in', () =>
			steps.push('plug-in', getBlockType('core/paragraph')?.name),
		);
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

	const translations = { Post: ['Beitrag'] };
	(await mount({ locale: 'de', translations, initialData: paragraphs('One') }, 'One')).unmount();
	expect(await Promise.all(steps.splice(0))).toEqual([
		'de: Beitrag',
		'object',
		'plug-in',
		undefined,
		undefined,
		'string',
		expect.objectContaining({ initialHtml: paragraphs('One') }),
	]);

	(
		await mount({ capabilities: { reusableBlock: true }, initialData: paragraphs('Two') }, 'Two')
	).unmount();
	expect(await Promise.all(steps.splice(0))).toEqual([
		'undefined: Post',
		'string',
		'plug-in',
		'core/paragraph',
		'core/block',
		'string',
		expect.objectContaining({ initialHtml: paragraphs('Two') }),
	]);
});

it('shows nothing of the post and the language of the last mount', async () => {
	await import('..');
	const arabic = {
		'text direction\u0004ltr': ['rtl'],
		'block title\u0004Paragraph': ['فقرة'],
		Undo: ['تراجع'],
	};
	const blockTitle = () => getBlockType('core/paragraph')?.title;
	const first = await mount(
		{
			locale: 'ar',
			translations: arabic,
			initialData: paragraphs('مرحبا <b>بكم</b>'),
		},
		'مرحبا بكم',
	);
	expect([__('Undo'), __('Undo', 'zephra'), isRTL()]).toEqual(['تراجع', 'تراجع', true]);
	expect(blockTitle()).toBe('فقرة');
	first.unmount();

	const second = await mount({ locale: 'en', initialData: paragraphs('Hello') }, 'Hello');
	expect(container.textContent).not.toContain('مرحبا');
	expect([__('Undo'), __('Undo', 'zephra'), isRTL()]).toEqual(['Undo', 'Undo', false]);
	expect(blockTitle()).toBe('Paragraph');
	second.unmount();
});

it('opens whatever the host leaves out or gets wrong, and says so in a line', async () => {
	(await mount({}, '')).unmount();
	expect(warnings).toEqual([]);
	const wrong = { locale: 'xx', translations: 'words', capabilities: ['words'], initialTitle: 7 };
	(await mount({ ...wrong, initialData: '<p>words<!-- vt:a {"b": --> of' }, 'Classic')).unmount();
	expect(warnings).toHaveLength(4);
	expect(warnings.join()).not.toContain('words');
});

it.each([
	{ rawStyles: '{"color":words', rawFeatures: '{}' },
	{ rawStyles: '{}', rawFeatures: '{"color":{"palette":{"theme":{"words":1}}}}' },
	{ rawFeatures: 'words' },
])('opens without a theme that makes no sense, and says so: %j', async (theme) => {
	(await mount({ ...theme, initialData: paragraphs('Hello') }, 'Hello')).unmount();
	expect(warnings).toHaveLength(1);
	expect(warnings[0]).not.toContain('words');
});
