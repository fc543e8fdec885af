import { useRegistry, useSelect } from '@veltrane/data/react';
import type { MediaId } from '@veltrane/host';
import { useRef, useState } from 'react';
import { MediaLibrary } from './media-library';
import { type LibraryMedia, addFiles, getUpload } from './upload';

interface OneItem {
	multiple?: false;
	mediaId?: MediaId;
	/** Gets an item of the library; a file once it has become one. */
	onSelect: (media: LibraryMedia) => void;
	/** Told of a file on its way. What it gives is called at the end, and says if the file is still wanted. */
	onUploadStart?: (file: File) => () => boolean;
}

interface SeveralItems {
	multiple: true;
	mediaIds?: readonly number[];
	/** Gets what is to be added: items of the library, or files that are the caller's to upload. */
	onSelect: (selection: readonly LibraryMedia[] | readonly File[]) => void;
}

export type MediaChoice = (OneItem | SeveralItems) & {
	allowedTypes: readonly string[];
	/** The types that the browser's dialog for files offers. */
	accept?: string;
	/** Offers the post's featured image as a further source. */
	onToggleFeaturedImage?: () => void;
};

/** The ways to media, the site's library and the user's files, with the `dialogs` that they need drawn. */
export function useMediaSources(choice: MediaChoice) {
	const { allowedTypes, accept, multiple } = choice;
	const registry = useRegistry();
	const canUpload = useSelect((select) => Boolean(getUpload({ select })), []);
	const input = useRef<HTMLInputElement>(null);
	const [isLibraryOpen, setIsLibraryOpen] = useState(false);

	function takeFiles(files: readonly File[]): void {
		if (!files[0]) return;
		if (choice.multiple) return choice.onSelect(files);
		const finish = choice.onUploadStart?.(files[0]);
		addFiles(registry, files.slice(0, 1), allowedTypes, ([media]) => {
			if ((finish?.() ?? true) && media) choice.onSelect(media);
		});
	}
	function takeItems(items: LibraryMedia[]): void {
		setIsLibraryOpen(false);
		if (choice.multiple) choice.onSelect(items);
		else choice.onSelect(items[0]!);
	}
	const dialogs = (
		<>
			<input
				ref={input}
				type="file"
				hidden
				accept={accept}
				multiple={multiple}
				onChange={({ target }) => {
					takeFiles([...target.files!]);
					// Or the same file could not be chosen again.
					target.value = '';
				}}
			/>
			{isLibraryOpen && (
				<MediaLibrary
					allowedTypes={allowedTypes}
					multiple={multiple}
					usedIds={[(choice.multiple ? choice.mediaIds : choice.mediaId) ?? []].flat()}
					onSelect={takeItems}
					onClose={() => setIsLibraryOpen(false)}
				/>
			)}
		</>
	);
	return {
		canUpload,
		isLibraryOpen,
		dialogs,
		takeFiles,
		openFiles: () => input.current!.click(),
		openLibrary: () => setIsLibraryOpen(true),
	};
}
