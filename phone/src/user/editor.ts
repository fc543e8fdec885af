/** What a host does with the whole editor: it mounts and unmounts it, and requests the post. */
import { host } from '../modules/host';
import { post, wait } from '../runtime/loop';
import { device, scope } from '../runtime/setup';

interface AppRegistry {
	runApplication(name: string, parameters: object, displayMode: number): void;
}

const VISIBLE = 1;

let lastRootTag = 1;
let mounted: number[] = [];

/** Mounts the root view with these initial properties, without unmounting earlier ones and without waiting. */
export function mount(initialProps: object): void {
	const rootTag = (lastRootTag += 10);
	mounted.push(rootTag);
	const parameters = { rootTag, initialProps, fabric: true };
	post(() => (scope.RN$AppRegistry as AppRegistry).runApplication('tessaro', parameters, VISIBLE));
}

export function unmount(): void {
	for (const rootTag of mounted) {
		post(() => (scope.RN$stopSurface as (tag: number) => void)(rootTag));
	}
	mounted = [];
}

/** Texts stay English where lines begin at the right, so that scenarios find them. */
const FROM_THE_RIGHT = { translations: { 'text direction\u0004ltr': 'rtl' } };

/**
 * Opens a post in place of the open one, and waits until it is shown. `props` are further initial properties.
 */
export async function open(html: string, props: object = {}): Promise<void> {
	unmount();
	const language = { locale: 'en', ...(device.isRTL && FROM_THE_RIGHT) };
	mount({ initialData: html, initialTitle: 'Title', ...language, ...props });
	await wait(1500);
}

/** Requests the post, as a host does to save it. */
export async function handOver() {
	const before = host.requests('provideToNative_Html').length;
	host.send('requestGetHtml');
	await wait(100);
	await wait(1000, () => host.requests('provideToNative_Html').length > before);
	const answer = host.requests('provideToNative_Html')[before];
	if (!answer) throw new Error("The editor didn't hand the post over.");
	const [html, title, changed, counts] = answer;
	return { html, title, changed, counts };
}

/** Returns the post's current HTML. */
export const savedHtml = async (): Promise<string> => (await handOver()).html;
