import { post } from '../runtime/loop';
import { lenient } from './module';

let shown: { options: string[]; choose: (index: number) => void } | undefined;

/** The list of choices that iOS draws itself. */
export const actionSheetModule = lenient({
	showActionSheetWithOptions({ options }: { options: string[] }, choose: (index: number) => void) {
		shown = { options, choose };
	},
});

/** What the list offers; nothing while none is up. */
export const offeredActions = (): readonly string[] => shown?.options ?? [];

/** Chooses the first option that passes; false when no such list is up. */
export function chooseAction(isWanted: (option: string) => boolean): boolean {
	if (!shown) return false;
	const { options, choose } = shown;
	const index = options.findIndex(isWanted);
	if (index < 0) throw new Error(`The action sheet offers only: ${options.join(', ')}`);
	shown = undefined;
	post(() => choose(index));
	return true;
}
