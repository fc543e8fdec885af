import { stopAnswering } from '@veltrane/editor';
import { Component, type ReactElement } from 'react';
import { AppRegistry } from 'react-native';
import { readHostProps } from './host-props';
import { OneAtATime } from './one-at-a-time';
import { makeBlockTypesAhead, startUp, type StartUpOptions } from './start-up';

/** Makes the root view known to the host as "tessaro". */
export function registerTessaro(options: StartUpOptions = {}): void {
	// Where the editor and its host's scripts share their few global settings.
	(globalThis as { vt?: object }).vt ??= {};

	/** Reads the host's properties once, when it is mounted; later changes come as bridge events. */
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
	hearOfNextPost();
}

/**
 * A host may ask for the post as soon as it has mounted the next one, and so before anything of that is drawn.
 * What the last one answered then would be saved into the next.
 */
function hearOfNextPost(): void {
	// Only phones have it.
	const run = AppRegistry.getRunnable?.('tessaro');
	if (!run) return;
	let lastRoot: number | undefined;
	AppRegistry.registerRunnable('tessaro', (parameters, ...others) => {
		// The same root again has only other properties.
		if (lastRoot && parameters.rootTag !== lastRoot) stopAnswering();
		lastRoot = parameters.rootTag;
		run(parameters, ...others);
	});
}
