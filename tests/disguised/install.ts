import { usePackageFiles } from '../../v2/native-client/kit/testing/plain-package';
import type { PackageFiles } from './package-files';

/** Puts a package in the place of the app's installed one. Its pictures are all there at once. */
export const installPackage = (files: PackageFiles) =>
  usePackageFiles(
    new Map(
      Array.from(files).flatMap(([path, bytes]) => {
        if (path.startsWith('late/')) return [];
        const isText = /\.(?:json|js|plist)$/.test(path);
        return [[path, isText ? new TextDecoder().decode(bytes) : new Uint8Array(bytes)] as const];
      }),
    ),
  );
