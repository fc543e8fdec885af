/** Makes the engine at hand behave as a phone's does, in a way that repeats. */
import './builtins';
import { describeError, fault } from './report';
import { scope } from './setup';

// The same ids for blocks in every run, so that a failure comes back.
let seed = 1;
Math.random = () => (seed = (seed * 48_271) % 2_147_483_647) / 2_147_483_647;

// A phone says nothing of a rejection that nobody handles.
(
	scope.HermesInternal as { enablePromiseRejectionTracker(options: object): void }
).enablePromiseRejectionTracker({
	allRejections: true,
	onUnhandled: (_id: number, error: unknown) =>
		fault(`Unhandled rejection: ${describeError(error)}`),
	onHandled() {},
});

const WARNING = 2;

scope.nativeLoggingHook = (message: string, level: number) => {
	if (level >= WARNING) fault(`In the log: ${message.slice(0, 1500)}`);
};
