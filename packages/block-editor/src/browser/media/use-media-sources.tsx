import { useRegistry, useSelect } from '@veltrane/data/react';
import type { MediaId } from '@veltrane/host';
import { useRef, useState } from 'react';
import { MediaLibrary } from './media-library';
import { type LibraryMedia, addFiles, getUpload } from './upload';

interface OneItem {
	multiple?: false;
	mediaId?: MediaId;
	/**
	 * Called with the chosen item of the media library. If the user chooses a file, it is uploaded to the
	 * library first.
	 */
	onSelect: (media: LibraryMedia) => void;
	/**
	 * Called when the upload of a file starts. The function that it returns is called when the upload ends,
	 * and returns whether the file is still wanted.
	 */
	onUploadStart?: (file: File) => () => boolean;
}

interface SeveralItems {
	multiple: true;
	mediaIds?: readonly number[];
	/** Called with the chosen media: items of the library, or files that the caller has to upload. */
	onSelect: (selection: readonly LibraryMedia[] | readonly File[]) => void;
}

export type MediaChoice = (OneItem | SeveralItems) & {
	allowedTypes: readonly string[];
	/** The file types that the browser's file dialog offers, as in the `accept` attribute of an input. */
	accept?: string;
	/** Adds the post's featured image to the choices. */
	onToggleFeaturedImage?: () => void;
};

/**
 * Returns functions that let the user choose media from the site's library or from the computer. The caller
 * has to render the returned `dialogs`.
 */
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
					// Without this, the browser wouldn't report a change if the user chose the same file
					// again.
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
