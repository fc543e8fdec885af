import { post } from '../runtime/loop';
import { lenient } from './module';

let shown: { options: string[]; choose: (index: number) => void } | undefined;

/** The native module for the action sheet, a list of options that iOS draws itself. */
export const actionSheetModule = lenient({
	showActionSheetWithOptions({ options }: { options: string[] }, choose: (index: number) => void) {
		shown = { options, choose };
	},
});

/** Returns the options of the open action sheet, or an empty list if none is open. */
export const offeredActions = (): readonly string[] => shown?.options ?? [];

/** Chooses the first option that `isWanted` accepts. Returns false if no action sheet is open. */
export function chooseAction(isWanted: (option: string) => boolean): boolean {
	if (!shown) return false;
	const { options, choose } = shown;
	const index = options.findIndex(isWanted);
	if (index < 0) throw new Error(`The action sheet offers only: ${options.join(', ')}`);
	shown = undefined;
	post(() => choose(index));
	return true;
}
