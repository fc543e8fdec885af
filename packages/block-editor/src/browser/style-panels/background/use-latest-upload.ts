import { useEffect, useRef, useState } from 'react';

/**
 * Keeps track of the latest upload. An upload isn't wanted any more once the user has started another one or
 * has made another choice.
 */
export function useLatestUpload() {
	const wanted = useRef<File>(undefined);
	const isGone = useRef(false);
	const [isUploading, setIsUploading] = useState(false);
	useEffect(() => {
		isGone.current = false;
		return () => void (isGone.current = true);
	}, []);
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
	return {
		isUploading,
		onUploadStart,
		forgetUpload: () => want(),
		hasViewGone: () => isGone.current,
	};
}
