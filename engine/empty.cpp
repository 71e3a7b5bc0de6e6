// keeps the layer's library from being empty
