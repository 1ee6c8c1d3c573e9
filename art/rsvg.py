"""librsvg, called from here: a process for each of a thousand pictures would take ten times as long."""
import ctypes
from ctypes import POINTER, byref, c_char_p, c_double, c_int, c_size_t, c_uint32, c_void_p


class Rectangle(ctypes.Structure):
    _fields_ = [(name, c_double) for name in ("x", "y", "width", "height")]


class Error(ctypes.Structure):
    _fields_ = [("domain", c_uint32), ("code", c_int), ("message", c_char_p)]


def function(library, name, result, *arguments):
    found = getattr(ctypes.CDLL(library), name)
    found.restype, found.argtypes = result, arguments
    return found


RSVG, CAIRO = "librsvg-2.so.2", "libcairo.so.2"
read = function(RSVG, "rsvg_handle_new_from_data", c_void_p, c_char_p, c_size_t, POINTER(POINTER(Error)))
measure = function(RSVG, "rsvg_handle_get_intrinsic_size_in_pixels", c_int, c_void_p, POINTER(c_double), POINTER(c_double))
render = function(RSVG, "rsvg_handle_render_document", c_int, c_void_p, c_void_p, POINTER(Rectangle), POINTER(POINTER(Error)))
forget = function("libgobject-2.0.so.0", "g_object_unref", None, c_void_p)
new_surface = function(CAIRO, "cairo_image_surface_create", c_void_p, c_int, c_int, c_int)
new_context = function(CAIRO, "cairo_create", c_void_p, c_void_p)
write = function(CAIRO, "cairo_surface_write_to_png", c_int, c_void_p, c_char_p)
end_context = function(CAIRO, "cairo_destroy", None, c_void_p)
end_surface = function(CAIRO, "cairo_surface_destroy", None, c_void_p)


def save_png(svg, zoom, file):
    """Draws a whole SVG document, and throws a ValueError when it is broken."""
    error = POINTER(Error)()
    text = svg.encode()
    picture = read(text, len(text), byref(error))
    if not picture:
        raise ValueError(error.contents.message.decode())
    width, height = c_double(), c_double()
    measure(picture, byref(width), byref(height))
    size = Rectangle(0, 0, width.value * zoom, height.value * zoom)
    surface = new_surface(0, round(size.width), round(size.height))
    context = new_context(surface)
    if not render(picture, context, byref(size), byref(error)):
        raise ValueError(error.contents.message.decode())
    if write(surface, str(file).encode()):
        raise OSError(f"{file} can't be written")
    end_context(context)
    end_surface(surface)
    forget(picture)
