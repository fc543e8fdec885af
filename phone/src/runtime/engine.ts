/** Makes the engine behave like that of a phone, and in the same way in every run. */
import './builtins';
import { describeError, fault } from './report';
import { scope } from './setup';

// Blocks get the same random ids in every run, so that a failure can be reproduced.
let seed = 1;
Math.random = () => (seed = (seed * 48_271) % 2_147_483_647) / 2_147_483_647;

// Reports unhandled promise rejections as faults. A phone ignores them silently.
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
