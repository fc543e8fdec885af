import { useEffect, useRef, useState } from 'react';

/** Keeps track of the one upload that is still wanted: not one begun before another, a choice, or the view's end. */
export function useLatestUpload() {
	const wanted = useRef<File>(undefined);
	const [isUploading, setIsUploading] = useState(false);
	useEffect(() => () => void (wanted.current = undefined), []);
	function want(file?: File): void {
		wanted.current = file;
		setIsUploading(Boolean(file));
	}
	function onUploadStart(file: File): () => boolean {
		want(file);
		return () => {
			const isWanted = wanted.current === file;
			if (isWanted) want();
			return isWanted;
		};
	}
	return { isUploading, onUploadStart, forgetUpload: () => want() };
}
