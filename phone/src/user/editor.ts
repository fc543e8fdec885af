/** What a host does with the editor as a whole. */
import { host } from '../modules/host';
import { post, wait } from '../runtime/loop';
import { scope } from '../runtime/setup';

interface AppRegistry {
	runApplication(name: string, parameters: object, displayMode: number): void;
}

const VISIBLE = 1;

let lastRootTag = 1;
let mounted: number[] = [];

/** Mounts the root view with these initial properties, beside any that is there, and waits for nothing. */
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

/** Opens a post in place of the open one and lets it settle; `props` are further initial properties. */
export async function open(html: string, props: object = {}): Promise<void> {
	unmount();
	mount({ initialData: html, initialTitle: 'Title', locale: 'en', ...props });
	await wait(1500);
}

/** Asks for the post, as a host does to save it. */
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

/** The post's HTML as it is now. */
export const savedHtml = async (): Promise<string> => (await handOver()).html;
