/** The initial properties of a host that allows every block. */
export const everything = {
	capabilities: {
		reusableBlock: true,
		layoutGridBlock: true,
		contactInfoBlock: true,
		tiledGalleryBlock: true,
		reelixBlock: true,
		isAudioBlockMediaUploadEnabled: true,
		unsupportedBlockEditor: true,
		mentions: true,
		xposts: true,
	},
};
