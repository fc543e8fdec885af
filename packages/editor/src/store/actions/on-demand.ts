// A phone gives its post to the host, so it doesn't need the module that saves through the site. A phone's
// bundle runs an imported module only when one of its exports is first used: here, when one of these actions
// is called.
import type { SaveOptions } from '../state';
import * as site from './save';
import type { Thunk } from './thunk';

export const savePost = (options?: SaveOptions): Thunk<Promise<void>> => site.savePost(options);

export const trashPost = (): Thunk<Promise<void>> => site.trashPost();

export const __unstableSaveForPreview = (
	options?: site.PreviewOptions,
): Thunk<Promise<string | undefined>> => site.saveForPreview(options);
