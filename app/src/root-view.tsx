import { stopAnswering } from '@veltrane/editor';
import { Component, type ReactElement } from 'react';
import { AppRegistry } from 'react-native';
import { readHostProps } from './host-props';
import { OneAtATime } from './one-at-a-time';
import { makeBlockTypesAhead, startUp, type StartUpOptions } from './start-up';

/** Registers the root view as "tessaro", the name by which the host mounts it. */
export function registerTessaro(options: StartUpOptions = {}): void {
	// The global `vt` holds the few settings that the editor shares with scripts of the host.
	(globalThis as { vt?: object }).vt ??= {};

	/**
	 * The editor, created with the properties that the host passed at the mount. Later changes arrive as
	 * events of the bridge.
	 */
	class StartedEditor extends Component<Record<string, unknown>> {
		private readonly editor: ReactElement;

		constructor(props: Record<string, unknown>) {
			super(props);
			this.editor = startUp(readHostProps(props), options);
		}

		private endPreparing: (() => void) | undefined;

		override componentDidMount() {
			this.endPreparing = makeBlockTypesAhead();
		}

		override componentWillUnmount() {
			this.endPreparing?.();
		}

		override render() {
			return this.editor;
		}
	}

	const RootView = (props: Record<string, unknown>) => (
		<OneAtATime>
			<StartedEditor {...props} />
		</OneAtATime>
	);

	AppRegistry.registerComponent('tessaro', () => RootView);
	stopAnsweringOnNextMount();
}

/**
 * Stops the open editor from answering the host as soon as the host mounts the next post. The host may
 * request the post's HTML before React has drawn the next editor, and would then save the answer of the
 * previous editor into the next post.
 */
function stopAnsweringOnNextMount(): void {
	// `getRunnable` exists only on phones.
	const run = AppRegistry.getRunnable?.('tessaro');
	if (!run) return;
	let lastRoot: number | undefined;
	AppRegistry.registerRunnable('tessaro', (parameters, ...others) => {
		// If the root tag is unchanged, the host has only passed other properties to the mounted editor.
		if (lastRoot && parameters.rootTag !== lastRoot) stopAnswering();
		lastRoot = parameters.rootTag;
		run(parameters, ...others);
	});
}
