import type { Resolutions } from './resolutions';
import type { Action, Resolver } from '../types';

type Arguments = readonly unknown[];
type AnyFunction = (...args: Arguments) => unknown;

const fulfillOf = (resolver: Resolver) =>
	(typeof resolver === 'function' ? resolver : resolver.fulfill) as AnyFunction;

/** Runs a store's resolvers and records their state. */
export class Resolvers {
	/**
	 * The functions that say which resolutions an action makes outdated, by selector. Only few selectors have
	 * one.
	 */
	private invalidators: (readonly [string, AnyFunction])[] = [];
	private followed = 0;

	constructor(
		private readonly resolvers: Readonly<Record<string, Resolver>>,
		private readonly resolutions: Resolutions,
		private readonly getState: () => unknown,
		/** Runs the value that a resolver returns as an action of the store. */
		private readonly dispatch: (action: unknown) => unknown,
	) {}

	has(selector: string): boolean {
		return Object.hasOwn(this.resolvers, selector);
	}

	/** Must be called at each call of a selector. The first call with new arguments runs the resolver. */
	noteCall(selector: string, args: Arguments): void {
		if (this.resolutions.request(selector, args)) {
			// The resolver runs later, because views call selectors during rendering, when no state may
			// change.
			void Promise.resolve().then(() => this.run(selector, args));
		}
	}

	/** Forgets the resolutions that the action makes outdated. */
	noteAction(action: Action): void {
		const { names } = this.resolutions;
		if (names.length !== this.followed) {
			this.followed = names.length;
			this.invalidators = names.flatMap((name) => {
				const shouldInvalidate = this.resolvers[name]?.shouldInvalidate;
				return shouldInvalidate ? [[name, shouldInvalidate as AnyFunction] as const] : [];
			});
		}
		for (const [selector, isOutdated] of this.invalidators) {
			this.resolutions.invalidate(selector, (args) => Boolean(isOutdated(action, ...args)));
		}
	}

	/**
	 * Calls `ask`, which calls the selector, until the selector's resolver has ended. Returns the last
	 * answer, or throws the resolver's error.
	 */
	async waitFor(selector: string, args: Arguments, ask: () => unknown): Promise<unknown> {
		for (;;) {
			// Each round calls the selector again, so that a forgotten resolution starts again.
			const answer = ask();
			const resolution = this.resolutions.get(selector, args);
			if (resolution?.status === 'error') {
				throw resolution.error;
			}
			if (!resolution || resolution.status === 'finished') {
				return answer;
			}
			await this.resolutions.nextChange(selector);
		}
	}

	private async run(selector: string, args: Arguments): Promise<void> {
		const { resolutions } = this;
		let started = resolutions.get(selector, args);
		if (started?.status !== 'requested') {
			return;
		}
		const resolver = this.resolvers[selector]!;
		const isFulfilled = resolver.isFulfilled as AnyFunction | undefined;
		let failure: { error: unknown } | undefined;
		try {
			if (!isFulfilled?.(this.getState(), ...args)) {
				resolutions.mark(selector, [args], 'resolving');
				started = resolutions.get(selector, args);
				await this.dispatch(await fulfillOf(resolver)(...args));
			}
		} catch (error) {
			failure = { error };
		}
		// If the resolution was marked or forgotten in the meantime, the newer state counts.
		if (resolutions.get(selector, args) === started) {
			resolutions.mark(selector, [args], failure ? 'error' : 'finished', failure?.error);
		}
	}
}
